/*
 * Turns a stored birth date into a form date and back three times in zones on both sides of
 * Greenwich, where mixing local and UTC parts would shift the day.
 */
import { fromStoredDay, toStoredDay } from './birth-date';

describe('birth date', () => {
  afterEach(() => vi.unstubAllEnvs());

  it.each(['America/Toronto', 'Asia/Tokyo', 'Pacific/Kiritimati', 'Pacific/Pago_Pago'])(
    'stays the same day in %s, however often it is saved',
    (zone) => {
      vi.stubEnv('TZ', zone);
      // Proves that the stubbed zone took effect; otherwise the cases would all run in the
      // machine's own zone.
      expect(new Intl.DateTimeFormat().resolvedOptions().timeZone).toBe(zone);
      let stored = '1980-05-17';
      for (let time = 0; time < 3; time++) {
        const day = fromStoredDay(stored);
        expect([day.getFullYear(), day.getMonth(), day.getDate()]).toEqual([1980, 4, 17]);
        stored = toStoredDay(day);
      }
      expect(stored).toBe('1980-05-17T00:00:00.000Z');
    },
  );
});
