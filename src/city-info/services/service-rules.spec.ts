import type { ServiceState } from '@models';
import { datesOfWeek, listDays, selectStarred } from './service-rules';

const service = (name: string, members: Partial<ServiceState> = {}): ServiceState => ({
  name,
  starred: true,
  ...members,
});
const hours = (from: string, to: string) => ({ from, to });

describe('services', () => {
  it('with a temporary change come first, and an empty change is none', () => {
    const override = { reason: 'Works' };
    const services = [
      service('A', { override: {} }),
      service('B', { override }),
      service('C'),
      service('D', { override }),
      service('E', { starred: false }),
    ];
    expect(selectStarred(services).map(({ name }) => name)).toEqual(['B', 'D', 'A', 'C']);
  });

  it('show the week that ends on Sunday', () => {
    const days = (today: string) => datesOfWeek(new Date(today)).map((date) => date.getDate());
    expect(days('2025-01-08T12:00')).toEqual([6, 7, 8, 9, 10, 11, 12]);
    expect(days('2025-01-12T23:00')).toEqual([6, 7, 8, 9, 10, 11, 12]);
  });

  it('list their days from Monday on, with the regular hours where they are closed', () => {
    const regular = [hours('09:00', '12:00'), hours('13:00', '17:00')];
    const rows = listDays(
      service('Library', {
        operationTime: { SUNDAY: [], MONDAY: [], FRIDAY: [hours('10:00', '11:00')], TUESDAY: null },
        nonOverrideOperationTime: { MONDAY: regular, FRIDAY: regular },
      }),
      new Date('2025-01-08T12:00'),
    );
    expect(rows.map(({ day, isClosed, ranges }) => [day, isClosed, ranges])).toEqual([
      ['MONDAY', true, regular],
      ['FRIDAY', false, [hours('10:00', '11:00')]],
      ['SUNDAY', true, []],
    ]);
  });
});
