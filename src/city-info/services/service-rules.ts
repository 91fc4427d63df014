import { Days, type ServiceState, type TimeRange } from '@models';

/** The gateway sends an empty record where nothing is changed. */
export const isOverridden = ({ override }: Pick<ServiceState, 'override'>): boolean =>
  !!override && Object.keys(override).length > 0;

/** Temporary changes first; else in the order of the organisation. */
export const selectStarred = (services: readonly ServiceState[]): ServiceState[] => {
  const starred = services.filter((service) => service.starred);
  return [...starred.filter(isOverridden), ...starred.filter((service) => !isOverridden(service))];
};

interface DayRow {
  day: Days;
  date: Date;
  ranges: TimeRange[];
  /** Closed this week: the hours are the regular ones. */
  isClosed: boolean;
}

/** Monday first. */
const week = Object.values(Days);

/** The days from Monday to Sunday among which today is. */
export const datesOfWeek = (today: Date): Date[] => {
  const monday = today.getDate() - ((today.getDay() + 6) % 7);
  return week.map((_, index) => new Date(today.getFullYear(), today.getMonth(), monday + index));
};

export const listDays = (
  { operationTime, nonOverrideOperationTime }: ServiceState,
  today: Date,
): DayRow[] => {
  const dates = datesOfWeek(today);
  return week.flatMap((day, index) => {
    const ranges = operationTime?.[day];
    if (!ranges) return [];
    const isClosed = !ranges.length;
    return [
      {
        day,
        date: dates[index],
        ranges: isClosed ? (nonOverrideOperationTime?.[day] ?? []) : ranges,
        isClosed,
      },
    ];
  });
};
