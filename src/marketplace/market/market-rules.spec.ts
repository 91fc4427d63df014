import { type CartAnswer, readCart } from '@core/services/market/market-cart.service';
import type { MarketCartItem } from '@models';
import { readAmount } from '../donations/amount/read-amount';
import { getStatusText, sortTickets } from '../tickets/history/sort-tickets';
import { longDay, shortDay } from '../tickets/ticket-day';
import { formatDay, formatPrice, fromDayText, isSameCart, isTicket, round2, totalsOf } from './market-rules';

const line = (id: string, subtotal: number, quantity?: number): MarketCartItem => ({
  _id: `line ${id}`,
  // When it is on offer: the gateway tells it of donations too.
  item: { _id: id, startDate: '2020-01-01T05:00:00.000Z', endDate: '2020-12-31T05:00:00.000Z' },
  subtotal,
  quantity,
});

const river = { _id: 'river', name: 'Friends of the river' };

it.each<[string, CartAnswer, boolean[]]>([
  ['a counted line is a ticket', { items: [line('adult', 25, 2)] }, [true]],
  ['a line without a quantity is a donation', { items: [line('library', 10)] }, [false]],
  ['what an organisation collects is a donation', { items: [line('river', 10, 1)] }, [false]],
  ['a line may have no item', { items: [{ _id: 'line', quantity: 1 }, { _id: 'other' }] }, [true, false]],
  ['both may stand together', { items: [line('river', 5), line('adult', 5, 1)] }, [false, true]],
  ['no lines are an empty cart', { _id: 'cart', items: [] }, []],
  ['no list of lines is one too', { _id: 'cart' }, []],
  ['and so is no cart', null, []],
])('in the cart, %s', (_case, answer, tickets) => {
  expect(readCart(answer, [river]).items.map(isTicket)).toEqual(tickets);
});

describe('the totals of the cart', () => {
  it.each([
    ['two tickets at 12.50', [line('adult', 25, 2)], [25, 1.25, 2.49, 28.74]],
    ['a ticket at 10', [line('adult', 10, 1)], [10, 0.5, 1, 11.5]],
    ['donations', [line('river', 0.1), line('library', 0.2)], [0.3, 0, 0, 0.3]],
    ['both', [line('library', 10), line('adult', 10, 1)], [20, 0.5, 1, 21.5]],
    ['nothing', [], [0, 0, 0, 0]],
  ])('of %s', (_case, lines, expected) => {
    const { subtotal, gst, qst, total } = totalsOf(lines);
    expect([subtotal, gst, qst, total]).toEqual(expected);
  });

  it('are rounded and written to the cent', () => {
    expect(round2(1.005)).toBe(1.01);
    expect([0, 5, 1234.5].map(formatPrice)).toEqual(['0$', '5.00$', '1,234.50$']);
  });

  it('belong to the cart that was shown', () => {
    const cart = (...items: MarketCartItem[]) => readCart({ _id: 'cart', items }, []);
    const shown = cart(line('adult', 25, 2));
    expect(isSameCart(shown, cart(line('adult', 25, 2)))).toBe(true);
    expect(isSameCart(shown, cart({ ...line('adult', 25, 2), _id: 'chosen anew' }))).toBe(false);
    expect(isSameCart(shown, cart(line('adult', 37.5, 3)))).toBe(false);
    expect(isSameCart(shown, cart(line('adult', 25, 2), line('river', 5)))).toBe(false);
    expect(isSameCart(shown, cart())).toBe(false);
  });
});

it.each([
  ['7.25', 7.25],
  ['1,5', 1.5],
  [' 12 ', 12],
  ['1.005', undefined],
  ['1e3', undefined],
  ['-5', undefined],
  ['1 000', undefined],
  ['', undefined],
])('reads the amount "%s" as %s', (text, amount) => expect(readAmount(text)).toBe(amount));

describe('days', () => {
  it('are those of the calendar, in any time zone', () => {
    expect(formatDay('2025-03-07')).toBe('03-07-2025');
    expect(formatDay(undefined)).toBe('');
    expect(['2025-02-30', '2025-03-07T00:00', 20250307].map(fromDayText)).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });

  it('are named in both languages', () => {
    const day = (date: number) => new Date(2025, 2, date);
    expect(shortDay(new Date(2025, 11, 19), 'en')).toBe('Dec 19');
    expect(shortDay(new Date(2025, 11, 19), 'fr')).toBe('19 Déc.');
    expect(longDay(day(1), 'fr')).toBe('Mars 1st 2025');
    expect(
      [2, 3, 4, 11, 12, 13, 21, 22, 23, 31].map((date) => longDay(day(date), 'en').slice(4, -5)),
    ).toEqual(['2nd', '3rd', '4th', '11th', '12th', '13th', '21st', '22nd', '23rd', '31st']);
  });

  it('part the tickets into current and past ones', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const now = new Date(2025, 2, 8, 23, 30);
    const days = ['2025-03-09', '2025-03-07', '2025-03-08', '2025-03-01', 'soon'];
    const { currentTickets, historyTickets } = sortTickets(
      days.map((date) => ({ date, name: '', shopName: '' })),
      now,
    );
    expect(currentTickets.map(({ date }) => date)).toEqual(['2025-03-08', '2025-03-09']);
    expect(historyTickets.map(({ date }) => date)).toEqual(['2025-03-07', '2025-03-01']);
    expect([...currentTickets, historyTickets[0]].map((ticket) => getStatusText(ticket, now))).toEqual([
      'pages.tickets.validToday',
      '',
      'pages.tickets.expired',
    ]);
  });
});
