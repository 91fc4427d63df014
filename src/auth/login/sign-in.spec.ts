/*
 * Tests what the sign-in rests on apart from its page: the choice of the next address, the
 * handover of typed credentials, the absence of passwords from the store and the detection of
 * autofill. No TestBed is needed, since the service is created with new and the reducers run as
 * plain functions.
 */
import { changePassword, login } from '@core/store/auth/auth.actions';
import { reducers } from '@core/store/app.state';
import { registration } from '@core/store/user/user.actions';
import { combineReducers } from '@ngrx/store';
import { isAutofill } from './autofill';
import { destination } from './sign-in-answers';
import { decipher, encipher, TempCredentialsService } from './temp-credentials.service';

describe('the sign-in', () => {
  it.each([
    ['/payments', '/payments'],
    ['/news/100%?a=b%26c', '/news/100%?a=b%26c'],
    [null, '/entry'],
    ['', '/entry'],
    ['payments', '/entry'],
    ['//example.com', '/entry'],
    ['/\\example.com', '/entry'],
    ['https://example.com', '/entry'],
    ['javascript:alert(1)', '/entry'],
  ])('with redirect %s goes to %s', (redirect, expected) => {
    // A redirect counts only with a leading slash that no second slash or backslash follows; the
    // rest, empty and null included, fall back to /entry.
    expect(destination(redirect, '/entry')).toBe(expected);
  });

  it('hands credentials over once, enciphered with a key of their own', async () => {
    const service = new TempCredentialsService();
    const first = await encipher('camille@example.com', 'Été à Lorimont 1');
    const second = await encipher('camille@example.com', 'Été à Lorimont 1');
    expect(first.key).toMatch(/^[0-9a-f]{64}$/);
    expect(second.key).not.toBe(first.key);
    service.save(first);
    service.save(second);
    const taken = service.take();
    // The second save replaced the first record, and taking it empties the service.
    expect(taken).toBe(second);
    expect(service.take()).toBeUndefined();
    expect(await decipher(second)).toBe('Été à Lorimont 1');
    // AES-GCM authenticates the text, so a wrong key is rejected instead of giving garbled
    // characters.
    await expect(decipher({ ...second, key: first.key })).rejects.toThrow();
  });

  it('leaves no password in the store', () => {
    const password = 'Bonjour2024';
    const payload = { firstName: 'Camille', lastName: 'Gagnon', email: 'camille@example.com', password };
    // Each action passes through all the reducers, starting from their own initial state, and the
    // search in the serialised result finds a password at whatever depth it was kept.
    const state = [
      login({ credentials: { username: 'camille@example.com', password } }),
      registration({ payload }),
      changePassword({ credentials: { token: 'a.b.c', password } }),
    ].reduce(combineReducers(reducers), undefined);
    expect(JSON.stringify(state)).not.toContain(password);
  });

  // On Android a password filled in one change needs more than three characters: "secret" passes,
  // "sec" does not. On iOS a lone first character counts as typing.
  const empty = { email: '', password: '' };
  const filled = { email: 'a@b.ca', password: 'secret' };
  it.each([
    ['android', empty, filled, true],
    ['android', { ...empty, email: 'a@b.ca' }, filled, true],
    ['android', { ...empty, email: 'a@b.ca' }, { ...filled, password: 'sec' }, false],
    ['android', { ...filled, password: 'secre' }, filled, false],
    ['ios', empty, filled, true],
    ['ios', { ...empty, email: 'a@b.ca' }, { ...filled, password: 's' }, false],
    ['ios', { ...filled, password: 's' }, { ...filled, password: 'se' }, false],
  ])('on %s, a change from %o to %o is an autofill: %s', (platform, before, now, expected) => {
    expect(isAutofill(platform, before, now)).toBe(expected);
  });
});
