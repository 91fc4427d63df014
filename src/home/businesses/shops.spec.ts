import type { Business } from '@models';
import { damp, indexAfterDrag, nearest, restOf } from './drag-rules';
import { pickShops, recallShops } from './shop-pick';

const shop = (_id: string, order: number, isPromoted = false) =>
  ({ _id, order, promotions: isPromoted ? [{ tagDescription: 'New' }] : [] }) as unknown as Business;
const ids = (shops: Business[]) => shops.map(({ _id }) => _id).join('');

describe('the shops of the home page', () => {
  it('are those with a promotion first, else in their order', () => {
    expect(ids(pickShops([shop('A', 1), shop('B', 2, true), shop('C', 3), shop('D', 4)]))).toBe('BAC');
  });

  it('change places only within their rank', () => {
    const shops = [shop('A', 1), shop('B', 2), shop('C', 1)];
    expect(ids(pickShops(shops, () => 0))).toBe('CBA');
    expect(ids(pickShops(shops, () => 0.99))).toBe('ABC');
  });

  it('stay the same, and others take the place of those that are gone', () => {
    const shops = ['A', 'B', 'C', 'D'].map((id) => shop(id, 1));
    expect(ids(recallShops(shops, ['D', 'A', 'B']))).toBe('DAB');
    expect(ids(recallShops(shops, ['D', 'X', 'Y']))).toBe('DAB');
  });
});

describe('a drag of three slides of 220 px', () => {
  it.each([
    { from: 0, by: -40, during: 0, after: 0 },
    { from: 0, by: -80, during: 0, after: 1 },
    { from: 0, by: -150, during: 1, after: 2 },
    { from: 1, by: 60, during: 1, after: 0 },
    { from: 0, by: 200, during: 0, after: 0 },
  ])('from slide $from by $by px ends at slide $after', ({ from, by, during, after }) => {
    const start = restOf(from, 220);
    const end = damp(start + by, 3, 220);
    const index = nearest(end, 3, 220);
    expect(index).toBe(during);
    expect(indexAfterDrag({ start, end, index }, 3, 220)).toBe(after);
  });

  it('follows reluctantly past both ends', () => {
    expect(damp(200, 3, 220)).toBe(60);
    expect(damp(-540, 3, 220)).toBe(-470);
  });
});
