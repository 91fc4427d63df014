import type { Notice } from '@models';

interface NoticeDay {
  /** When the newest notice of the day began. */
  startDate: string;
  notifications: Notice[];
}

/** The notices by the day they began on, as the citizen's device counts days; the newest comes first. */
export const groupByDay = (notices: readonly Notice[]): NoticeDay[] => {
  const days = new Map<string, NoticeDay>();
  for (const notice of [...notices].sort((a, b) => Date.parse(b.startDate) - Date.parse(a.startDate))) {
    const key = new Date(notice.startDate).toDateString();
    const day = days.get(key);
    if (day) day.notifications.push(notice);
    else days.set(key, { startDate: notice.startDate, notifications: [notice] });
  }
  return [...days.values()];
};

/** How many notices began within the last month. */
export const countRecent = (notices: readonly Notice[], now = new Date()): number => {
  const monthAgo = new Date(now);
  monthAgo.setMonth(monthAgo.getMonth() - 1);
  return notices.filter(({ startDate }) => Date.parse(startDate) >= monthAgo.getTime()).length;
};
