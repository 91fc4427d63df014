/**
 * Cuts one page out of a list that is already in memory, counting pages from 1.
 */
export interface PageQuery {
  Querystring: { page?: string; limit?: string };
}

const positive = { type: 'string', pattern: '^[1-9]\\d*$' };

export const pageQuery = { querystring: { type: 'object', properties: { page: positive, limit: positive } } };

export function pageOf<Entry>(entries: Entry[], { page = '1', limit = '10' }: PageQuery['Querystring']) {
  const size = Number(limit);
  // Page 3 of 25 entries at 10 each starts at 20, holds five and has no next page.
  const start = (Number(page) - 1) * size;
  return {
    docs: entries.slice(start, start + size),
    totalDocs: entries.length,
    limit: size,
    page: Number(page),
    hasNextPage: start + size < entries.length,
    hasPrevPage: start > 0,
  };
}
