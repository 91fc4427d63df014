import type { MarketCart, MarketCartItem } from '@models';

export const round2 = (amount: number): number => Math.round((amount + Number.EPSILON) * 100) / 100;

/** Two decimals, and commas between thousands, in both languages; nothing costs 0$. */
export const formatPrice = (amount: number): string =>
  amount === 0
    ? '0$'
    : `${amount.toLocaleString('en-CA', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}$`;

const dayAlone = /^(\d{4})-(\d{2})-(\d{2})$/;

/** Midnight here for a day without a time; nothing for what is no such day. */
export const fromDayText = (text: unknown): Date | undefined => {
  const [, year, month, day] = dayAlone.exec(typeof text === 'string' ? text : '')?.map(Number) ?? [];
  const date = new Date(year, month - 1, day);
  return date.getMonth() === month - 1 && date.getDate() === day ? date : undefined;
};

/** YYYY-MM-DD. */
export const toDayText = (date: Date): string => {
  const digits = (part: number) => String(part).padStart(2, '0');
  return `${date.getFullYear()}-${digits(date.getMonth() + 1)}-${digits(date.getDate())}`;
};

/** 7 March 2025 as 03-07-2025, in both languages. */
export const formatDay = (text: string | undefined): string => {
  const date = fromDayText(text) ?? new Date(text ?? '');
  if (isNaN(date.getTime())) return '';
  const [year, month, day] = toDayText(date).split('-');
  return `${month}-${day}-${year}`;
};

const gstRate = 0.05;
const qstRate = 0.09975;

export interface MarketTotals {
  subtotal: number;
  gstRate: number;
  gst: number;
  qstRate: number;
  qst: number;
  total: number;
}

export const subtotalOf = (lines: readonly MarketCartItem[]): number =>
  round2(lines.reduce((total, { subtotal = 0 }) => total + subtotal, 0));

/** Tickets are counted, donations are not. */
export const isTicket = ({ quantity }: MarketCartItem): boolean => !!quantity;

/** Taxes are taken from the rounded sum of the tickets; donations carry none. */
export const totalsOf = (lines: readonly MarketCartItem[]): MarketTotals => {
  const taxedLines = lines.filter(isTicket);
  const taxable = subtotalOf(taxedLines);
  const subtotal = subtotalOf(lines);
  const [gst, qst] = [round2(taxable * gstRate), round2(taxable * qstRate)];
  const rates = taxedLines.length ? { gstRate, qstRate } : { gstRate: 0, qstRate: 0 };
  return { ...rates, subtotal, gst, qst, total: round2(subtotal + gst + qst) };
};

/** Whether both ask for the same money for the same things. Tickets for another day have a line of their own. */
export const isSameCart = (one: MarketCart, other: MarketCart): boolean => {
  const contentOf = ({ _id: cart, items }: MarketCart) =>
    [cart, ...items.map(({ _id, quantity, subtotal }) => `${_id} ${quantity} ${subtotal}`)].join();
  return contentOf(one) === contentOf(other);
};
