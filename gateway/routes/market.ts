/*
 * Lists a town's shops with filters, sorting and paging, looks up single shops and records likes.
 * listShops builds new records for each request, adding current likes and the distance from the
 * geolocation header, and the other lookups start from it. A like is stored as a shop id in the
 * person's profile, so totals are counted from the registry when shops are read.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { shopsOf } from '../data/shops';
import { towns, townByTag } from '../data/towns';
import { notFound } from '../platform/errors';
import { registry } from '../platform/people';
import { filled } from '../platform/schema';
import { omit } from '../values/omit';

interface ShopQuery {
  category?: string;
  distance?: string;
  onHomepage?: string;
  digest?: string;
  search?: string;
  sort: 'distance' | 'name' | 'likes';
  page: string;
  limit: string;
}

interface ByShop {
  Params: { vendor: string; shop: string };
}

/** What only the page of a shop shows. */
const details = ['description', 'contact', 'website', 'address', 'shopCategory'] as const;

/**
 * Query values arrive as text, so digits are checked here and converted in the handler. '-1' and
 * '2.5' are refused.
 */
const count = { type: 'string', pattern: '^\\d+$' };

const shopQuery = {
  querystring: {
    type: 'object',
    required: ['sort', 'page', 'limit'],
    properties: {
      category: filled,
      distance: count,
      sort: { enum: ['distance', 'name', 'likes'] },
      page: count,
      limit: count,
    },
  },
};

export function marketRoutes(app: FastifyInstance) {
  app.get<{ Params: { tag: string }; Querystring: ShopQuery }>(
    '/market/vendor/:tag/shops',
    { schema: shopQuery },
    async (request) => {
      const { category, distance, onHomepage, digest, search, sort, page, limit } = request.query;
      // Categories come separated by commas, and a shop passes if it has at least one of them.
      const categories = category?.split(',');
      // The homepage filter runs before the records are unwrapped, because that flag lies outside
      // them. A shop with an unknown distance counts as infinitely far, so without a position a
      // distance limit leaves no shops.
      const found = listShops(request, request.params.tag)
        .filter((shop) => !onHomepage || shop.onHomepage)
        .map(({ record }) => record)
        .filter((shop) => !categories || shop.shopCategory.some((code) => categories.includes(code)))
        .filter((shop) => !distance || (shop.distance ?? Infinity) <= Number(distance))
        .filter((shop) => !search || simplify(shop.name).includes(simplify(search)))
        .sort((one, other) => {
          if (sort === 'name') return one.name.localeCompare(other.name, 'fr');
          // Most likes or nearest first. Without a position each distance comparison gives 0, and
          // the stable sort keeps the order of listShops.
          return sort === 'likes' ? other.likes - one.likes : (one.distance ?? 0) - (other.distance ?? 0);
        });
      // Pages count from 1: page 2 with a limit of 20 starts at index 20 and ends at 39. A page
      // past the end is an empty list, not an error.
      const start = (Number(page) - 1) * Number(limit);
      const data = found.slice(start, start + Number(limit));
      return { data: digest ? data.map((shop) => omit(shop, ...details)) : data };
    },
  );

  app.get<{ Params: { tag: string } }>('/market/vendor/:tag/categories', async (request) => [
    ...new Set(listShops(request, request.params.tag).flatMap(({ record }) => record.shopCategory)),
  ]);

  app.get<ByShop>('/market/vendor/:vendor/shop/:shop', async (request) => findShop(request));

  app.post<ByShop>('/market/vendor/:vendor/shop/:shop/like', async (request, reply) => {
    const { _id } = findShop(request);
    const { profile } = request.person;
    // The Set makes liking the same shop twice count once.
    profile.shopLikes = [...new Set([...profile.shopLikes, _id])];
    return reply.code(201).send({});
  });

  app.delete<ByShop>('/market/vendor/:vendor/shop/:shop/like', async (request) => {
    const { _id } = findShop(request);
    const { profile } = request.person;
    profile.shopLikes = profile.shopLikes.filter((id) => id !== _id);
    return {};
  });
}

/**
 * NFD splits an accented letter into letter and mark, and the marks are then removed: 'Épicerie'
 * becomes 'epicerie', so searches match with or without accents.
 */
const simplify = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

function listShops({ language, headers }: FastifyRequest, tag: string) {
  const town = townByTag(tag);
  if (!town) throw notFound();
  // A missing header becomes '', which gives a lat of 0 and no lon; text that isn't a number gives
  // NaN. Either way the distance below stays undefined.
  const [lat, lon] = String(headers['geolocation'] ?? '')
    .split(',')
    .map(Number);
  // Likes are added up in a copy, leaving the stored count as it was: 12 on the record and 3
  // people who like the shop show as 15.
  return shopsOf(town, language).map(({ position, onHomepage, record }) => ({
    onHomepage,
    record: {
      ...record,
      likes:
        record.likes + registry.people.filter(({ profile }) => profile.shopLikes.includes(record._id)).length,
      distance: lat && lon ? kilometres({ lat, lon }, position) : undefined,
    },
  }));
}

function findShop(request: FastifyRequest<ByShop>) {
  const { vendor, shop } = request.params;
  // The path names a vendor but no town, so the shops of all towns are searched, and both ids must
  // match.
  const found = towns
    .flatMap(({ tag }) => listShops(request, tag))
    .find(({ record }) => record._id === shop && record.vendorId === vendor);
  if (!found) throw notFound();
  return found.record;
}

/** Good enough for the distances within a town. */
function kilometres(from: { lat: number; lon: number }, to: { lat: number; lon: number }) {
  const degree = 111.2;
  // A degree of longitude shrinks with the cosine of the latitude, to half at 60 degrees. With
  // 0.03 degrees north and 0.04 corrected degrees east, the result is 0.05 × 111.2, or 5.56 km.
  const east = (to.lon - from.lon) * Math.cos((from.lat * Math.PI) / 180);
  return Math.hypot(to.lat - from.lat, east) * degree;
}
