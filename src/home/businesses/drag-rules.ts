/** Between the slides, in px. */
const gap = 8;
const pullFactor = 0.3;
const swipeThreshold = 50;

const clamp = (index: number, count: number) => Math.max(0, Math.min(index, count - 1));

/** Where the track comes to rest; negative moves it to the left. */
export const restOf = (index: number, slideWidth: number): number => -index * (slideWidth + gap);

/** Past the first and the last slide the track follows the finger reluctantly. */
export const damp = (offset: number, count: number, slideWidth: number): number => {
  const end = -(count - 1) * slideWidth;
  if (offset > 0) return pullFactor * offset;
  return offset < end ? end + pullFactor * (offset - end) : offset;
};

export const nearest = (offset: number, count: number, slideWidth: number): number =>
  clamp(Math.round(Math.abs(offset) / slideWidth), count);

/** A drag over some distance goes one slide further than the one already in sight. */
export const indexAfterDrag = (
  { start, end, index }: { start: number; end: number; index: number },
  count: number,
  slideWidth: number,
): number => {
  const distance = end - start;
  return Math.abs(distance) > swipeThreshold
    ? clamp(index - Math.sign(distance), count)
    : nearest(end, count, slideWidth);
};
