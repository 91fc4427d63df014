/*
 * These tests pin down which source billingAddress takes the address from and how it writes
 * missing and Quebec values. The cards and profiles are casts of partial objects that hold little
 * more than the function reads.
 */
import { CardType, type UserCard, type UserProfile } from '@models';
import { billingAddress } from './billing-address';

/**
 * One address names its street under street and the other under streetName, so both shapes have to
 * give a correct first line.
 */
const home = { number: '42', street: 'avenue des Érables', unit: '3', city: 'Lorimont', province: 'Québec' };
const away = { number: '1', streetName: 'Main Street', city: 'Ottawa', province: 'Ontario', country: 'US' };

const card = (cardType: CardType, address?: UserCard['address']) => ({ cardType, address }) as UserCard;
const profile = (...addresses: UserProfile['addresses']) => ({ addresses }) as UserProfile;

describe('billingAddress', () => {
  // The profile lists home first in each row, so '42 avenue des Érables' as the result means that
  // the cards were passed over.
  it.each([
    [
      'of the first resident card',
      [card(CardType.SPORTS, home), card(CardType.CITIZEN, away)],
      '1 Main Street',
    ],
    ['of the profile without a resident card', [card(CardType.LIBRARY, away)], '42 avenue des Érables'],
    [
      'of the profile when the first resident card has none',
      [card(CardType.NUVIK), card(CardType.LEGACY, away)],
      '42 avenue des Érables',
    ],
  ])('takes the address %s', (_case, cards, address1) => {
    expect(billingAddress(cards, profile(home, away))).toMatchObject({ address1 });
  });

  it('writes Quebec as the vault knows it, and what is missing as empty texts', () => {
    expect(billingAddress([], profile(home))).toMatchObject({
      address2: '3',
      state: 'QC',
      zip: '',
      country: 'CA',
    });
    // The address says US and the result still says CA, as the country is fixed and not read from
    // the address.
    expect(billingAddress([], profile(away))).toMatchObject({
      address2: '',
      state: 'Ontario',
      country: 'CA',
    });
    expect(billingAddress([], profile())).toMatchObject({ address1: '', city: '', state: '', country: 'CA' });
  });
});
