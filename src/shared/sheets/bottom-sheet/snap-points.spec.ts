/*
 * Checks where a released sheet comes to rest, at the limits between snap points.
 */
import { nearestSnapIndex, restingSnapIndex } from './snap-points';

const snapPoints = [10, 30, 60, 95];

describe('a released sheet', () => {
  // 4 is below half of the first point, 5 is not. 20 lies equally far from 10 and 30, and the
  // lower one wins.
  it.each([
    { released: 4, rests: undefined },
    { released: 5, rests: 10 },
    { released: 19, rests: 10 },
    { released: 20, rests: 10 },
    { released: 21, rests: 30 },
    { released: 78, rests: 95 },
    { released: 100, rests: 95 },
  ])('at $released % comes to rest at $rests', ({ released, rests }) => {
    const index = restingSnapIndex(released, snapPoints);
    expect(index === undefined ? undefined : snapPoints[index]).toBe(rests);
  });

  it('still has a nearest snap point when dragged shut', () => {
    expect(nearestSnapIndex(0, snapPoints)).toBe(0);
  });
});
