interface EndTime {
  date: string;
  time: string;
}

/** When a notice ends, in the words of a language; false for one without an end. */
export const getEndTimeString = (endDate: string | undefined, language: string): EndTime | false => {
  if (!endDate) return false;
  const end = new Date(endDate);
  const time = end.toLocaleTimeString(language, { hour: 'numeric', minute: 'numeric' });
  return {
    date: end.toLocaleDateString(language, { year: 'numeric', month: 'long', day: 'numeric' }),
    time: language === 'fr' ? `${time.replace(':', 'h')}m` : time,
  };
};
