interface EventRange {
  from: Date;
  to: Date;
}

/** A month back and a month ahead. A day that a month lacks runs over into the next one. */
export const rangeAround = (date: Date): EventRange => {
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  return { from: new Date(year, month - 1, day), to: new Date(year, month + 1, day) };
};
