/**
 * Building blocks of opening hours: days, time ranges within them, and how a schedule repeats.
 */
export enum Days {
  MONDAY = 'MONDAY',
  TUESDAY = 'TUESDAY',
  WEDNESDAY = 'WEDNESDAY',
  THURSDAY = 'THURSDAY',
  FRIDAY = 'FRIDAY',
  SATURDAY = 'SATURDAY',
  SUNDAY = 'SUNDAY',
}

/** Times of a 24-hour clock, as "HH:MM". */
export interface TimeRange {
  from: string;
  to: string;
}

/**
 * A day may be missing, null or a list; a midday break takes two ranges, such as 09:00 to 12:00
 * and 13:00 to 17:00.
 */
export type WeekHours = Partial<Record<Days, TimeRange[] | null>>;

export enum ScheduleType {
  CUSTOM = 'CUSTOM',
  DEFAULT = 'DEFAULT',
}

export enum ScheduleFrequencies {
  NONE = 'YEARLY',
  EVERY_WEEK = 'EVERY_WEEK',
  EVERY_TWO_WEEK = 'EVERY_TWO_WEEK',
  EVERY_THREE_WEEK = 'EVERY_THREE_WEEK',
  FIRST_OF_MONTH = 'FIRST_OF_MONTH',
  SECOND_OF_MONTH = 'SECOND_OF_MONTH',
  THIRD_OF_MONTH = 'THIRD_OF_MONTH',
  FOURTH_OF_MONTH = 'FOURTH_OF_MONTH',
  LAST_OF_MONTH = 'LAST_OF_MONTH',
}
