import type { Business } from '@models';

const shownShops = 3;

const shuffle = <Item>(items: Item[], random: () => number): Item[] => {
  const shuffled = [...items];
  for (let last = shuffled.length - 1; last > 0; last--) {
    const other = Math.floor(random() * (last + 1));
    [shuffled[last], shuffled[other]] = [shuffled[other], shuffled[last]];
  }
  return shuffled;
};

/** Shops of one rank take turns in their places; those with a promotion come first. */
export const pickShops = (shops: readonly Business[], random = Math.random): Business[] => {
  const ranks = new Map(
    shops.map(({ order }) => [
      order,
      shuffle(
        shops.filter((shop) => shop.order === order),
        random,
      ),
    ]),
  );
  const ranked = shops.flatMap(({ order }) => ranks.get(order)?.shift() ?? []);
  const isPromoted = ({ promotions }: Business) => !!promotions?.length;
  return [...ranked.filter(isPromoted), ...ranked.filter((shop) => !isPromoted(shop))].slice(0, shownShops);
};

/** The shops picked earlier, in their order; others only where some of them are gone. */
export const recallShops = (shops: readonly Business[], order: readonly string[]): Business[] => {
  const picked = order.flatMap((id) => shops.find(({ _id }) => _id === id) ?? []);
  return [...picked, ...shops.filter((shop) => !picked.includes(shop))].slice(0, shownShops);
};
