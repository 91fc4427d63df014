import type { PurchasedTicket } from '@models';
import { fromDayText, toDayText } from '../../market/market-rules';

/** Current tickets, the earliest first, and past ones, the latest first; those without a day are left out. */
export const sortTickets = (tickets: readonly PurchasedTicket[], now = new Date()) => {
  const today = toDayText(now);
  const dated = tickets.filter((ticket) => {
    if (fromDayText(ticket.date)) return true;
    console.warn('Skipping ticket due to invalid or missing date property:', ticket);
    return false;
  });
  const compare = (one: string, other: string) => Number(one > other) - Number(one < other);
  return {
    currentTickets: dated.filter(({ date }) => date >= today).sort((a, b) => compare(a.date, b.date)),
    historyTickets: dated.filter(({ date }) => date < today).sort((a, b) => compare(b.date, a.date)),
  };
};

/** The key of a text; tickets of a day to come have no status. */
export const getStatusText = ({ date }: PurchasedTicket, now = new Date()): string => {
  const today = toDayText(now);
  if (date === today) return 'pages.tickets.validToday';
  return date < today ? 'pages.tickets.expired' : '';
};
