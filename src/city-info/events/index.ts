export { describeBriefly } from './event-dates';
export { injectEventDetails } from './event-details';
export { FirstLetterUppercasePipe } from './first-letter-uppercase.pipe';
