/*
 * Checks the grouping by day and the monthly count on notices built from local date parts, so the
 * results do not depend on the time zone of the machine.
 */
import type { Notice } from '@models';
import { countRecent, groupByDay } from './notice-days';

const notice = (day: number, hour: number, minute: number): Notice => ({
  id: `${day} ${hour}:${minute}`,
  title: '',
  description: '',
  startDate: new Date(2024, 2, day, hour, minute).toISOString(),
});

it('groups notices by local day, newest first', () => {
  const notices = [notice(4, 23, 30), notice(6, 0, 5), notice(5, 0, 30), notice(6, 23, 55)];
  const days = groupByDay(notices).map(({ startDate, notifications }) => [
    startDate,
    notifications.map(({ id }) => id),
  ]);
  expect(days).toEqual([
    [notices[3].startDate, ['6 23:55', '6 0:5']],
    [notices[2].startDate, ['5 0:30']],
    [notices[0].startDate, ['4 23:30']],
  ]);
});

it('counts the notices of the last month to the minute', () => {
  // Month 3 is April, so the limit is 5 March 12:00: 11:59 falls out, 12:00 sharp still counts.
  const notices = [notice(5, 11, 59), notice(5, 12, 0), notice(20, 8, 0)];
  expect(countRecent(notices, new Date(2024, 3, 5, 12, 0))).toBe(2);
});
