import { startOfDay } from '../days';

/** Something that happens on a day; the colour of a collection counts before that of a category. */
export interface CalendarMarker {
  id: string;
  date: Date;
  categoryColor?: string;
  colorEvent?: string;
}

const colourClass = ({ colorEvent, categoryColor }: CalendarMarker): string =>
  colorEvent
    ? `event-collects-${colorEvent.slice(1).toUpperCase()}`
    : `event-calendar-${(categoryColor || '#000000').slice(1).toUpperCase()}`;

/** The style classes of each marked day, by the time of its midnight. */
export const classesByDay = (markers: readonly CalendarMarker[]): Map<number, string> => {
  const classes = new Map<number, string>();
  for (const marker of markers) {
    const day = startOfDay(marker.date).getTime();
    classes.set(day, `${classes.has(day) ? 'has-events' : 'has-event'} ${colourClass(marker)}`);
  }
  return classes;
};
