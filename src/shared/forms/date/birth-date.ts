/**
 * A birth date is a calendar day, kept as that day's midnight in Greenwich. The form holds the same day at
 * midnight here, so that it reads alike wherever the device is.
 */
export const fromStoredDay = (stored: string): Date => {
  const day = new Date(stored);
  return new Date(day.getUTCFullYear(), day.getUTCMonth(), day.getUTCDate());
};

export const toStoredDay = (day: Date): string =>
  new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate())).toISOString();

/** Today passes: its midnight is over. */
export const validateDateIsInPast = ({ value }: { value: Date | null }) =>
  value && value >= new Date() ? { validateDateIsInPast: { valid: false } } : null;
