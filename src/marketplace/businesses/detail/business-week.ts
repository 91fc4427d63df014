import type { Business } from '@models';
import { type DayHours, formatTimeAmPm, getDefaultWeek, weekdays } from '../opening-hours';

interface BusinessDayHours {
  /** A text's key. */
  name: string;
  slots: DayHours;
  isClosed: boolean;
  isToday: boolean;
  hours: string;
}

/** The week of a shop that shows its hours, Sunday first. */
export const openingWeekOf = (business: Business, today = new Date()): BusinessDayHours[] => {
  const week = getDefaultWeek(business);
  if (!week) return [];
  return weekdays.map((day, index) => {
    const slots = week[day] ?? {};
    return {
      name: `pages.business-detail.day.${day.toLowerCase()}`,
      slots,
      isClosed: slots.from === slots.to || (!slots.from && !slots.to),
      isToday: index === today.getDay(),
      hours: `${formatTimeAmPm(slots.from)} - ${formatTimeAmPm(slots.to)}`,
    };
  });
};
