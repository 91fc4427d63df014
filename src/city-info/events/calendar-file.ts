/** Calendar programs refuse an event that does not say when it was written down. */
export const withStamp = (calendar: string, now: Date): string => {
  if (/^DTSTAMP[:;]/m.test(calendar)) return calendar;
  const stamp = now.toISOString().replace(/[-:]|\.\d+/g, '');
  return calendar.replace('BEGIN:VEVENT', `BEGIN:VEVENT\r\nDTSTAMP:${stamp}`);
};
