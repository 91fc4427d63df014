/*
 * Checks the status texts of a shop and the twelve-hour writing of times. The status reads the
 * system clock itself, so each test runs on fake timers and sets the moment before it asks.
 */
import { type Business, BusinessScheduleType } from '@models';
import { formatOpeningHours, formatTimeAmPm, getBusinessOpenStatus } from './opening-hours';

/**
 * Half a minute past, to show that seconds are dropped: 16:59:30 still leaves 1min until 17:00.
 * The day must be a single digit, as a zero is written before it.
 */
const at = (time: string, day = 6) => vi.setSystemTime(new Date(`2025-01-0${day}T${time}:30`));

describe('opening hours', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    ['07:30', 'en', false, 'Opens in 1h 30min', '09:00'],
    ['08:00', undefined, false, 'Opens in 1h', '09:00'],
    ['08:15', 'fr', false, 'Ouvre dans 45min', '09:00'],
    ['09:00', 'en', true, 'Closes in 8h', '17:00'],
    ['15:20', 'fr', true, 'Ferme dans 1h 40min', '17:00'],
    ['16:59', 'en', true, 'Closes in 1min', '17:00'],
    ['17:00', 'en', false, 'Opens at 09:00', '09:00'],
    ['23:00', 'fr', false, 'Ouvre à 09:00', '09:00'],
  ])('of 09:00 to 17:00 at %s (%s)', (time, language, isOpen, message, nextChangeTime) => {
    at(time);
    const status = formatOpeningHours({ from: '09:00', to: '17:00' }, language);
    expect(status).toMatchObject({ isOpen, message, nextChangeTime });
    // The time until closing is there exactly when the shop is open.
    expect(!!status.timeUntilClosing).toBe(isOpen);
  });

  it('without a time, or with equal ones, mean a closed day', () => {
    // Equal times need their own rule: a closing time not after the opening is moved to the next
    // day, which would make 09:00 to 09:00 a full 24 hours.
    for (const day of [undefined, {}, { from: '09:00' }, { from: '09:00', to: '09:00' }]) {
      expect(formatOpeningHours(day, 'en')).toEqual({ isOpen: false, message: 'Closed today' });
    }
  });

  it('past midnight last until the next day', () => {
    const late = { from: '18:00', to: '02:00' };
    at('19:00');
    expect(formatOpeningHours(late, 'en').message).toBe('Closes in 7h');
    // 00:00 counts as minute 1440 here; from 19:00, minute 1140, that leaves 300 minutes.
    expect(formatOpeningHours({ from: '18:00', to: '00:00' }, 'en').message).toBe('Closes in 5h');

    const business: Pick<Business, 'schedules'> = {
      schedules: {
        displaySchedules: true,
        schedules: [{ type: BusinessScheduleType.Default, schedule: { SUNDAY: late } }],
      },
    };
    // A Monday, so Sunday's hours are yesterday's. 01:30 is counted as minute 1530 against a
    // closing at 1560, which leaves 30.
    at('01:30', 6);
    expect(getBusinessOpenStatus(business, 'en')).toMatchObject({
      isOpen: true,
      message: 'Closes in 30min',
      nextChangeTime: '02:00',
    });
    // The closing minute itself is no longer open, and Monday has no hours of its own.
    at('02:00', 6);
    expect(getBusinessOpenStatus(business, 'en').message).toBe('Closed today');
  });

  it.each([
    ['09:05', '9:05 AM'],
    ['00:30', '12:30 AM'],
    ['12:00', '12:00 PM'],
    ['17:45', '5:45 PM'],
    ['7', '7:00 AM'],
    ['24:00', '12:00 PM'],
    ['', ''],
  ])('writes %s as %s', (time, written) => expect(formatTimeAmPm(time)).toBe(written));
});
