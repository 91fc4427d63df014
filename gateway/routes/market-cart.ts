/*
 * Runs a town's market for one person: lists to browse, a cart that mixes donations with dated
 * tickets, payment, and the history of what was bought. Cart, gifts and tickets sit in the book
 * that bookOf returns for the person and town, and the handlers change it in place. Lines hold
 * item keys while clients see ids made by itemId, so lookups from a request convert keys and
 * compare. A purchase settles payment first, then copies the lines into tickets and gifts, which
 * the history routes read back.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { marketOf } from '../data/market';
import { isListed } from '../platform/courtesies';
import { done } from '../platform/done';
import { notFound, Refusal } from '../platform/errors';
import {
  bookOf,
  dayIn,
  findItem,
  iconOf,
  itemId,
  type Line,
  round,
  totalsOf,
  wordOf,
} from '../platform/market';
import { body, filled, flag } from '../platform/schema';
import { newId } from '../values/ids';
import { text } from '../values/text';
import { settle } from './payments';

interface CartChange {
  id: string;
  userId: string;
  options: { cost?: number; customStartDate?: string | null };
  quantity?: number;
}

const day = { type: 'string', pattern: '^\\d{4}-\\d{2}-\\d{2}$' };

/**
 * Neither option is required by the schema, because a donation needs cost and a ticket needs
 * customStartDate. The handler checks the right one once it knows the item.
 */
const change = body(
  {
    id: filled,
    userId: filled,
    options: {
      type: 'object',
      properties: {
        cost: { type: 'number', minimum: 1 },
        customStartDate: day,
      },
    },
  },
  { quantity: { type: 'integer', minimum: 1 } },
);

/** One cart for donations and tickets, what may be put into it, and what came of it. */
export function marketCartRoutes(app: FastifyInstance) {
  histories(app);
  catalogues(app);

  app.get('/market/cart', async (request) => showCart(request));

  app.post<{ Body: CartChange }>('/market/cart', { schema: change }, async (request) => {
    const { person, town } = request;
    const { id, userId, options, quantity = 1 } = request.body;
    if (userId !== person.profile._id)
      throw new Refusal(403, text('Not your cart', 'Ce panier n’est pas le vôtre'));
    // The client sends a public id, so keys are converted with itemId until one matches.
    const item = findItem(town, (key) => itemId(town, key) === id);
    if (!item) throw notFound();
    const book = bookOf(person, town);
    // Made on the first addition. Its id is what a purchase must later send as cardId.
    book.cart ??= { id: newId(), lines: [] };
    const { lines } = book.cart;
    if (item.kind === 'cause') {
      // A missing amount is refused, and so is one that round would change; it is not silently
      // corrected.
      if (!options.cost || round(options.cost) !== options.cost)
        throw new Refusal(400, text('How much?', 'Combien?'));
      // Each donation gets a line of its own, even for a cause already in the cart. The quantity
      // sent is ignored in favour of 1, so cost is the whole amount.
      lines.push({ _id: newId(), item: item.cause.key, cost: options.cost, quantity: 1 });
      return showCart(request);
    }
    const { type } = item;
    const when = options.customStartDate;
    // Comparing the dates as text works because YYYY-MM-DD sorts by time: '2025-03-09' comes
    // before '2025-03-10'. The day given by dayIn(0) is itself still allowed.
    if (!when || when < dayIn(0) || !isSoldOn(type.days, when))
      throw new Refusal(400, text('Not sold on this day', 'Non offert ce jour-là'));
    const line = lines.find((entry) => entry.item === type.key);
    // A ticket type has one line, and adding it again replaces quantity and day. With 2 in the
    // cart, sending 3 leaves 3, all for the new day.
    if (line) Object.assign(line, { quantity, day: when });
    else lines.push({ _id: newId(), item: type.key, cost: type.price, quantity, day: when });
    return showCart(request);
  });

  app.delete('/market/cart', async (request) => {
    const { cart } = bookOf(request.person, request.town);
    // Only the lines go. The cart keeps its id, so later additions land in the same one.
    if (cart) cart.lines = [];
    return showCart(request);
  });

  /** By the line's own id, or by that of what it holds. */
  app.delete<{ Params: { id: string } }>('/market/cart/:id', async (request) => {
    const { cart } = bookOf(request.person, request.town);
    // A line's own id removes that line alone, while an item's id matches each line that holds it,
    // such as two donations to one cause.
    const isMeant = ({ _id, item }: Line) =>
      request.params.id === _id || request.params.id === itemId(request.town, item);
    // Without a cart the chain gives undefined, so that case ends in the same 404 as an id that
    // matches no line.
    if (!cart?.lines.some(isMeant)) throw notFound();
    cart.lines = cart.lines.filter((line) => !isMeant(line));
    return showCart(request);
  });

  app.post<{ Body: { cardId: string; paymentToken: string; retainCard: boolean } }>(
    '/market/cart/purchase',
    { schema: body({ cardId: filled, paymentToken: filled, retainCard: flag }) },
    async (request, reply) => {
      const { person, town, language } = request;
      const { cardId, paymentToken, retainCard } = request.body;
      const book = bookOf(person, town);
      const { cart } = book;
      // cardId is compared with the cart's id. An outdated id, a missing cart and an empty one are
      // all refused before any payment.
      if (cardId !== cart?.id || !cart.lines.length)
        throw new Refusal(409, text('This cart is no longer there.', 'Ce panier n’existe plus.'));
      const { taxes, total } = totalsOf(cart);
      // Payment comes before the records below, so if settle throws, no ticket or gift is written.
      // A single line with a day makes the whole transaction a TICKET, even among donations.
      settle(
        {
          transactionType: cart.lines.some((line) => line.day) ? 'TICKET' : 'DONATION',
          paymentMethodType: 'CREDIT_CARD',
          reference: paymentToken,
          retainCard,
          totalAmount: total,
          totalTaxAmount: taxes,
          items: cart.lines.map((line) => {
            // The items are built before settle is called, so a key the town's market doesn't have
            // ends in showLine's 404 before payment.
            const { item, subtotal } = showLine(line, request);
            return { name: item.name, code: item.name, amount: subtotal };
          }),
        },
        person,
        town,
        language,
      );
      // One moment for the whole purchase. The history routes hand it to isListed to decide
      // whether an entry is shown yet.
      const boughtAt = Date.now();
      for (const { item, quantity, cost, day: date } of cart.lines) {
        // Only ticket lines are given a day, so its presence tells tickets from donations.
        if (date) {
          book.tickets.push({ item, quantity, price: cost, day: date, boughtAt });
          continue;
        }
        const payment = { date: dayIn(0), cost, boughtAt };
        // Payments to one cause gather under one gift. New ones go to the front, an order the
        // donation history relies on.
        const gift = book.gifts.find(({ cause }) => cause === item);
        if (gift) gift.payments.unshift(payment);
        else book.gifts.unshift({ cause: item, frequency: 'ONCE', payments: [payment] });
      }
      // The cart stays as it is: whoever has bought it empties it.
      return reply.code(201).send(done);
    },
  );
}

/**
 * Without a list of days, an item is sold every day. Otherwise the list holds weekday numbers as
 * getDay counts them, with Sunday as 0: '2025-03-10' is a Monday and needs a 1. Noon local time is
 * added because a bare date is read as midnight UTC, which falls on the day before in time zones
 * west of it.
 */
const isSoldOn = (days: number[] | undefined, date: string) =>
  !days || days.includes(new Date(`${date}T12:00`).getDay());

/** Without a cart there is nothing to show, and an empty one has no list. */
function showCart(request: FastifyRequest) {
  const { cart } = bookOf(request.person, request.town);
  if (!cart) return null;
  const { subtotal, total } = totalsOf(cart);
  const items = cart.lines.length ? cart.lines.map((line) => showLine(line, request)) : undefined;
  return { _id: cart.id, items, subtotal, total };
}

function showLine({ _id, item: key, cost, quantity }: Line, request: FastifyRequest) {
  const { person, town, language } = request;
  // Lines hold keys, so keys are compared directly here, unlike the public ids sent when adding to
  // the cart.
  const item = findItem(town, (other) => other === key);
  if (!item) throw notFound();
  const isTicket = item.kind === 'ticket';
  const name = isTicket ? item.type.item : item.cause.name;
  // A ticket takes its name from its type but its seller and description from the shop. A cause is
  // its own seller, so both ids of a donation are the same.
  const { key: seller, description } = isTicket ? item.shop : item.cause;
  // Undefined values drop out of the JSON, so quantity appears only for tickets and targetUser
  // only for donations.
  return {
    _id,
    item: {
      _id: itemId(town, key),
      organisationId: itemId(town, seller),
      name: name[language],
      description: description[language],
      // Since when and until when it is on offer, whatever day was chosen.
      startDate: `${dayIn(-30)}T05:00:00.000Z`,
      endDate: `${dayIn(300)}T05:00:00.000Z`,
    },
    quantity: isTicket ? quantity : undefined,
    subtotal: round(cost * quantity),
    targetUser: isTicket ? undefined : { _id: person.profile._id },
  };
}

/**
 * The ids of causes and ticket types listed here are the ones the cart accepts. A shop's id serves
 * only to ask for its types.
 */
function catalogues(app: FastifyInstance) {
  app.get('/market/items/donation/browse', async ({ town, language }) =>
    marketOf(town.tag).causes.map((cause) => ({
      _id: itemId(town, cause.key),
      name: cause.name[language],
      description: cause.description[language],
      icon: iconOf(cause),
    })),
  );

  app.get('/market/items/ticket/browse', async ({ town }) =>
    marketOf(town.tag).ticketShops.map((shop) => ({
      shopId: itemId(town, shop.key),
      shopName: shop.name,
      name: shop.name,
      icon: iconOf(shop),
    })),
  );

  app.post<{ Params: { shop: string }; Body: { date: string } }>(
    '/market/items/ticket/browse/:shop',
    { schema: body({ date: day }) },
    async ({ town, language, params, body: { date } }) => {
      const shop = marketOf(town.tag).ticketShops.find(({ key }) => itemId(town, key) === params.shop);
      if (!shop) throw notFound();
      // The cart applies the same isSoldOn test, so a type left out here would also be refused
      // there for that day.
      return shop.types
        .filter(({ days }) => isSoldOn(days, date))
        .map(({ key, name, price }) => ({
          _id: itemId(town, key),
          shortDescription: wordOf(name, language),
          price,
        }));
    },
  );
}

function histories(app: FastifyInstance) {
  app.get('/market/items/donation/history', async ({ person, town, language }) =>
    bookOf(person, town).gifts.flatMap((gift) => {
      const { cause: key, frequency } = gift;
      const cause = marketOf(town.tag).causes.find((entry) => entry.key === key);
      // A payment without boughtAt counts as made at 0. The field serves only this test and is
      // left out of the answer.
      const payments = gift.payments
        .filter(({ boughtAt = 0 }) => isListed(boughtAt))
        .map(({ date, cost }) => ({ date, cost }));
      // Counts on payments being newest first: the first gives cost and endDate, the last
      // startDate. A payment of 20 in May ahead of one of 10 in March shows cost 20, from March to
      // May.
      const [latest] = payments;
      // A gift whose cause isn't in the town's market, or that has no listed payment, gives an
      // empty array, which flatMap drops.
      return cause && latest
        ? {
            _id: itemId(town, key),
            organisationId: itemId(town, key),
            name: cause.name[language],
            description: cause.description[language],
            icon: iconOf(cause),
            cost: latest.cost,
            frequency,
            startDate: payments.at(-1)?.date,
            endDate: latest.date,
            status: 'ACTIVE',
            transactionHistory: payments,
          }
        : [];
    }),
  );

  /** The tickets of one shop for one day stand together. */
  app.get('/market/items/ticket/history', async ({ person, town, language }) => {
    const tickets = bookOf(person, town).tickets.filter(({ boughtAt = 0 }) => isListed(boughtAt));
    return marketOf(town.tag).ticketShops.flatMap((shop) => {
      const own = tickets.filter(({ item }) => shop.types.some(({ key }) => key === item));
      // The Set keeps each day once, in the order of its first ticket. Three purchases at one shop
      // over two days give two entries, and a shop without tickets gives none.
      return [...new Set(own.map(({ day: date }) => date))].map((date) => ({
        date,
        name: shop.name,
        shopName: shop.name,
        icon: iconOf(shop),
        description: shop.description[language],
        ticketTypes: own
          .filter((ticket) => ticket.day === date)
          .map(({ item, quantity, price }) => ({
            type: wordOf(shop.types.find(({ key }) => key === item)?.name ?? item, language),
            quantity,
            price,
          })),
      }));
    });
  });
}
