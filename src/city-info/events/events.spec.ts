import { withStamp } from './calendar-file';
import { describeBriefly, describePeriod } from './event-dates';

const event = (start: string, end: string) => ({
  start: new Date(`2025-01-${start}`),
  end: new Date(`2025-01-${end}`),
});

describe('the dates of an event', () => {
  it.each([
    ['en', event('06T14:00', '06T16:00'), 'Mon, Jan 6|2:00pm - 4:00pm'],
    ['fr', event('06T14:00', '06T16:00'), 'lun. 6 janv.|14:00 - 16:00'],
    ['en', event('06T10:00', '06T10:00'), 'Mon, Jan 6'],
    ['en', event('06T00:00', '08T00:00'), 'Mon, Jan 6 - Wed, Jan 8'],
    ['fr', event('06T10:00', '07T00:00'), 'lun. 6 janv. 10:00|mar. 7 janv. 00:00'],
  ])('on a card (%s)', (language, period, lines) => {
    const described = describeBriefly(period, language).map((line) => line.join(' - '));
    expect(described.join('|')).toBe(lines);
  });

  it('in full name no times within one hour', () => {
    expect(describePeriod(event('06T10:00', '06T10:45'), 'en')).toEqual({ dates: ['Mon, Jan 6'] });
    expect(describePeriod(event('06T10:00', '06T11:30'), 'en').times).toEqual({
      start: '10:00am',
      end: '11:30am',
    });
    expect(describePeriod(event('06T10:00', '07T10:00'), 'fr').dates).toEqual([
      'lun. 6 janv. 10:00',
      'mar. 7 janv. 10:00',
    ]);
  });
});

describe('a calendar file', () => {
  const now = new Date('2025-01-06T10:20:30.456Z');
  const calendar = 'BEGIN:VCALENDAR\r\nBEGIN:VEVENT\r\nUID:1\r\nEND:VEVENT\r\nBEGIN:VEVENT\r\nUID:2';

  it('says once when it was written', () => {
    const stamped = withStamp(calendar, now);
    expect(stamped).toBe(
      calendar.replace('BEGIN:VEVENT\r\n', 'BEGIN:VEVENT\r\nDTSTAMP:20250106T102030Z\r\n'),
    );
    expect(withStamp(stamped, new Date())).toBe(stamped);
    expect(withStamp('no calendar', now)).toBe('no calendar');
  });
});
