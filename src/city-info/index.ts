/* For date pickers that look like the calendars of the city's pages. */
export { provideBilingualDates } from './calendar/bilingual-date-adapter';
