import { type Business, BusinessScheduleType } from '@models';
import { openingWeekOf } from './detail/business-week';
import { describeChip, noFilters, toCategoryOption, toShopSearch } from './list/business-filters';
import { formatBusinessAddress, shareText } from './share-business';

const address = {
  unit: '4',
  number: '120',
  street: 'Main',
  city: 'Springfield',
  province: 'QC',
  postCode: 'A1A 1A1',
};

describe('the filters of the shops', () => {
  it('ask for what is chosen', () => {
    expect(toShopSearch(noFilters)).toEqual({ categories: [], distance: 0, sort: 'distance' });
    expect(toShopSearch({ ...noFilters, categories: ['CAFE'], distance: ['25'], sort: ['likes'] })).toEqual({
      categories: ['CAFE'],
      distance: 25,
      sort: 'likes',
    });
    expect(toCategoryOption('FOOD_AND_DRINK').label).toBe('Food and drink');
  });

  it.each([
    ['categories', [], 'pages.business-list.filter.category', false],
    ['categories', ['CAFE', 'BAKERY'], 'Categories (2)', true],
    ['sort', ['distance'], 'pages.business-list.filter.sort', false],
    ['sort', ['name'], 'pages.business-list.filter.name', true],
    ['distance', ['0'], 'pages.business-list.filter.allDistances', false],
    ['distance', ['5'], 'pages.business-list.filter.5kmOrLess', true],
  ] as const)('%s %j reads %s', (kind, chosen, label, isChosen) => {
    expect(describeChip(kind, { ...noFilters, [kind]: chosen })).toEqual({ label, isChosen });
  });
});

describe('a shop', () => {
  it('is shared with its address, hours and map', () => {
    const shop = { name: 'Chez Mamie', address } as Business;
    const place = '4-120 Main, Springfield, QC A1A 1A1';
    expect(shareText(shop, { from: '09:00', to: '17:30' })).toBe(
      `Chez Mamie\nAddress: ${place}\nHours: 9:00 AM - 5:30 PM\nMap Link: ` +
        `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(place)}`,
    );
    expect(shareText({ ...shop, address: undefined })).toBe('Chez Mamie\nHours: Closed today');
    expect(formatBusinessAddress({ street: 'Main', city: 'Springfield' })).toBe('Main, Springfield');
    expect(formatBusinessAddress(undefined)).toBe('');
  });

  it('has a week from Sunday on, closed where no hours are known', () => {
    const schedule = { MONDAY: { from: '09:00', to: '17:30' }, TUESDAY: { from: '00:00', to: '00:00' } };
    const shop = (displaySchedules: boolean) =>
      ({
        schedules: { displaySchedules, schedules: [{ type: BusinessScheduleType.Default, schedule }] },
      }) as Business;
    const week = openingWeekOf(shop(true), new Date('2025-01-06T12:00'));
    expect(week.map(({ isClosed }) => isClosed)).toEqual([true, false, true, true, true, true, true]);
    expect(week.findIndex(({ isToday }) => isToday)).toBe(1);
    expect(week[1].hours).toBe('9:00 AM - 5:30 PM');
    expect(openingWeekOf(shop(false))).toEqual([]);
    const special = { displaySchedules: true, schedules: [{ type: BusinessScheduleType.Custom, schedule }] };
    expect(openingWeekOf({ schedules: special } as Business)).toEqual([]);
  });
});
