/*
 * Keeps each person's cart, gifts and tickets per town, and does the sums for a cart. bookOf hands
 * out the stored book itself, so what callers change in it lasts until the next reset. findItem
 * looks up what the town sells, and a cart line counts as a ticket when it has a day, which
 * decides whether totalsOf taxes it.
 */
import { marketOf, type Cause, type TicketShop } from '../data/market';
import type { Person } from '../data/person';
import { pictureUrl, type Town } from '../data/town';
import { idOf } from '../values/ids';
import type { Language, Text } from '../values/text';
import { keepState } from './state';

export interface Line {
  _id: string;
  item: string;
  /** What was given, or the price of one ticket. */
  cost: number;
  quantity: number;
  /** The day that tickets are for. */
  day?: string;
}

/** In milliseconds; what was bought before the platform started has no such time. */
interface Bought {
  boughtAt?: number;
}

interface Gift {
  cause: string;
  frequency: 'ONCE' | 'MONTHLY';
  payments: ({ date: string; cost: number } & Bought)[];
}

interface Cart {
  id: string;
  lines: Line[];
}

interface Book {
  /** Begins with what is first put into it. */
  cart?: Cart;
  gifts: Gift[];
  tickets: ({ item: string; quantity: number; price: number; day: string } & Bought)[];
}

/**
 * The epsilon lifts amounts that floating point stores a hair too low: 1.005 becomes 1.01, where
 * plain rounding would give 1.
 */
export const round = (amount: number) => Math.round((amount + Number.EPSILON) * 100) / 100;

/**
 * The town's tag is part of the input, so towns that use the same key do not share an id.
 */
export const itemId = (town: Town, key: string) => idOf(`market ${town.tag} ${key}`);

/** Days are those of the machine, which stands in for the town. */
export const dayIn = (days: number) => {
  const date = new Date();
  // setDate carries over month ends: nine days before 3 March is 22 February in a common year.
  date.setDate(date.getDate() + days);
  // getMonth counts from 0, hence the 1 added to it.
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
};

/**
 * A Map would turn into an empty object as JSON, so it is shown as a plain one.
 */
const shelf = keepState(
  () => ({ books: new Map<string, Book>() }),
  ({ books }) => ({ market: Object.fromEntries(books) }),
);

/**
 * One sample person starts with a history in one town, dated relative to today so that it does not
 * age; others start empty.
 */
const firstBook = ({ profile }: Person, town: Town): Book => {
  if (profile.firstName !== 'Camille' || town.tag !== 'LORIMONT') return { gifts: [], tickets: [] };
  return {
    gifts: [
      { cause: 'river', frequency: 'ONCE', payments: [{ date: dayIn(-40), cost: 25 }] },
      {
        cause: 'food-bank',
        frequency: 'MONTHLY',
        payments: [
          { date: dayIn(-12), cost: 12.5 },
          { date: dayIn(-42), cost: 12.5 },
        ],
      },
    ],
    tickets: [
      { item: 'cruise', quantity: 2, price: 34.99, day: dayIn(0) },
      { item: 'adult', quantity: 1, price: 12.5, day: dayIn(-9) },
      { item: 'child', quantity: 3, price: 6, day: dayIn(-9) },
    ],
  };
};

/** What a person has in the cart and has bought in a town. */
export function bookOf(person: Person, town: Town): Book {
  const key = `${town.tag} ${person.profile.email}`;
  const book = shelf.books.get(key) ?? firstBook(person, town);
  // Storing the book at first sight makes later calls return the same object, so changes to it are
  // kept.
  shelf.books.set(key, book);
  return book;
}

type Sold =
  { kind: 'cause'; cause: Cause } | { kind: 'ticket'; shop: TicketShop; type: TicketShop['types'][number] };

/**
 * The caller decides by key what matches, for instance by comparing itemId of it. Causes are
 * searched before tickets, and the first match wins.
 */
export function findItem(town: Town, isWanted: (key: string) => boolean): Sold | undefined {
  const { causes, ticketShops } = marketOf(town.tag);
  const cause = causes.find(({ key }) => isWanted(key));
  if (cause) return { kind: 'cause', cause };
  for (const shop of ticketShops) {
    const type = shop.types.find(({ key }) => isWanted(key));
    if (type) return { kind: 'ticket', shop, type };
  }
  return undefined;
}

export const wordOf = (name: Text | string, language: Language) =>
  typeof name === 'string' ? name : name[language];

/**
 * Without a picture there is no address to build, and the empty value is passed on.
 */
export const iconOf = ({ picture, key }: Pick<Cause, 'picture' | 'key'>) =>
  picture && pictureUrl(picture, key);

/** Tickets are taxed, gifts are not. */
export function totalsOf({ lines }: Cart) {
  const sum = (some: Line[]) => round(some.reduce((total, { cost, quantity }) => total + cost * quantity, 0));
  const taxable = sum(lines.filter(({ day }) => day));
  // Each tax is rounded to cents before they are added. Two tickets at 34.99 make 69.98, taxed
  // 3.50 and 6.98, so 10.48; with a gift of 25 the subtotal is 94.98 and the total 105.46.
  const taxes = round(round(taxable * 0.05) + round(taxable * 0.09975));
  const subtotal = sum(lines);
  return { subtotal, taxes, total: round(subtotal + taxes) };
}
