/** All heights are percentages of the usable screen height. */
export const nearestSnapIndex = (height: number, snapPoints: readonly number[]): number =>
  snapPoints.reduce(
    (nearest, point, index) =>
      Math.abs(point - height) < Math.abs(snapPoints[nearest] - height) ? index : nearest,
    0,
  );

/** The snap point at which a released sheet comes to rest; none when it was dragged shut. */
export const restingSnapIndex = (height: number, snapPoints: readonly number[]): number | undefined =>
  height < snapPoints[0] / 2 ? undefined : nearestSnapIndex(height, snapPoints);
