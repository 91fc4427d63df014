import { type Business, BusinessScheduleType, Days, type TimeRange } from '@models';

/** One day's hours of a shop; without them, or with equal times, it is closed all day. */
export type DayHours = Partial<TimeRange>;

export interface OpenStatus {
  isOpen: boolean;
  message: string;
  /** Only while open. */
  timeUntilClosing?: { hours: number; minutes: number; totalMinutes: number };
  /** Missing on a day without hours, like the schedule. */
  nextChangeTime?: string;
  currentSchedule?: TimeRange;
}

const wholeDay = 24 * 60;

const texts = {
  en: { closed: 'Closed today', closes: 'Closes in', opensIn: 'Opens in', opensAt: 'Opens at' },
  fr: { closed: "Fermé aujourd'hui", closes: 'Ferme dans', opensIn: 'Ouvre dans', opensAt: 'Ouvre à' },
};

const toMinutes = (time: string): number => {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/** A closing time at or after midnight belongs to the next day. */
const readHours = (day: DayHours | undefined) => {
  if (!day?.from || !day.to || day.from === day.to) return undefined;
  const [opening, closing] = [toMinutes(day.from), toMinutes(day.to)];
  return {
    opening,
    closing: closing > opening ? closing : closing + wholeDay,
    range: { from: day.from, to: day.to },
  };
};

const split = (minutes: number) => ({ hours: Math.floor(minutes / 60), minutes: minutes % 60 });

const describe = (duration: number): string => {
  const { hours, minutes } = split(duration);
  return [hours && `${hours}h`, minutes && `${minutes}min`].filter(Boolean).join(' ');
};

/** Whether a shop is open at this minute. Yesterday's hours count as long as they last past midnight. */
export const formatOpeningHours = (
  today: DayHours | undefined,
  language: string | null | undefined,
  yesterday?: DayHours,
): OpenStatus => {
  const text = texts[language === 'fr' ? 'fr' : 'en'];
  const clock = new Date();
  const now = clock.getHours() * 60 + clock.getMinutes();

  const open = ({ closing, range }: NonNullable<ReturnType<typeof readHours>>, at: number): OpenStatus => {
    const totalMinutes = closing - at;
    return {
      isOpen: true,
      message: `${text.closes} ${describe(totalMinutes)}`,
      timeUntilClosing: { ...split(totalMinutes), totalMinutes },
      nextChangeTime: range.to,
      currentSchedule: range,
    };
  };

  const lastNight = readHours(yesterday);
  if (lastNight && now + wholeDay < lastNight.closing) return open(lastNight, now + wholeDay);
  const hours = readHours(today);
  if (!hours) return { isOpen: false, message: text.closed };
  const { opening, closing, range } = hours;
  if (opening <= now && now < closing) return open(hours, now);
  return {
    isOpen: false,
    message: now < opening ? `${text.opensIn} ${describe(opening - now)}` : `${text.opensAt} ${range.from}`,
    nextChangeTime: range.from,
    currentSchedule: range,
  };
};

/** In the order of `Date.getDay`. */
export const weekdays = [
  Days.SUNDAY,
  Days.MONDAY,
  Days.TUESDAY,
  Days.WEDNESDAY,
  Days.THURSDAY,
  Days.FRIDAY,
  Days.SATURDAY,
];

/** The hours of a usual week; none where the shop does not show them. */
export const getDefaultWeek = ({ schedules }: Pick<Business, 'schedules'>) =>
  schedules?.displaySchedules
    ? schedules.schedules?.find(({ type }) => type === BusinessScheduleType.Default)?.schedule
    : undefined;

/** The status for now, without a message where no hours are known. */
export const getBusinessOpenStatus = (
  business: Pick<Business, 'schedules'>,
  language: string | null | undefined,
): OpenStatus => {
  const week = getDefaultWeek(business);
  if (!week) return { isOpen: false, message: '' };
  const day = new Date().getDay();
  return formatOpeningHours(week[weekdays[day]], language, week[weekdays[(day + 6) % 7]]);
};

/** 17:45 as 5:45 PM, in both languages. */
export const formatTimeAmPm = (time: string | undefined): string => {
  if (!time) return '';
  const [hours, minutes = 0] = time.split(':').map(Number);
  return `${hours % 12 || 12}:${String(minutes).padStart(2, '0')} ${hours >= 12 ? 'PM' : 'AM'}`;
};
