import type { FastifyInstance } from 'fastify';
import { calendarFile, eventCategoriesOf, eventsOf, stamp } from '../data/events';
import { collectionsOf, nextCollectionsOf } from '../data/collections';
import { servicesOf } from '../data/services';
import type { Town } from '../data/town';
import { notFound } from '../platform/errors';
import { idOf } from '../values/ids';
import { jsonText } from '../platform/schema';
import { uploads } from '../platform/uploads';
import type { Language } from '../values/text';
import { gatewayUrl } from '../settings';
import { collectionsPdf } from '../data/pdf';

interface YearOfArea {
  Querystring: { year: string; area: string };
}

const yearAndArea = {
  querystring: {
    type: 'object',
    required: ['year', 'area'],
    properties: { year: { type: 'string', pattern: '^\\d{4}$' }, area: { type: 'string' } },
  },
};

export function cityRoutes(app: FastifyInstance) {
  const config = { edition: true };

  app.get('/service-state/service', { config }, async ({ town, language }) => servicesOf(town, language));

  app.get<{ Querystring: { area?: string } }>(
    '/service-state/collect/next',
    { config },
    async ({ town, language, query }) => nextCollectionsOf(town, query.area ?? '', language),
  );

  app.get<YearOfArea>(
    '/service-state/collect',
    { config, schema: yearAndArea },
    async ({ town, language, query }) => ({
      collects: collectionsOf(town, Number(query.year), query.area, language).map(({ record }) => record),
    }),
  );

  app.get<YearOfArea>(
    '/service-state/collect/pdf',
    { config, schema: yearAndArea },
    async ({ town, language, query }, reply) => {
      const entries = collectionsOf(town, Number(query.year), query.area, language);
      const lines = entries.map(({ record: { date, name, areas } }) =>
        areas ? `${date}: ${name} (${areas.join(', ')})` : `${date}: ${name}`,
      );
      const path = keepFile(
        'pdf-files',
        `${town.subdomain}-${query.year}.pdf`,
        'application/pdf',
        collectionsPdf(`${town.name} ${query.year}`, lines),
      );
      return reply.type('application/json').send(jsonText(path));
    },
  );

  app.get<YearOfArea>(
    '/service-state/collect/ics',
    { config, schema: yearAndArea },
    async ({ town, language, query }, reply) =>
      reply.type('text/plain').send(collectionsCalendar(town, query, language)),
  );

  app.get<{ Querystring: { limit?: string } }>(
    '/organisations/calendars/events/upcoming',
    { config },
    async ({ town, language, query }) => {
      const events = eventsOf(town, language)
        .filter(({ end }) => end > stamp(new Date()))
        .slice(0, Number(query.limit ?? 3));
      return town.tag === 'TESSALOUP' ? [{ events }, {}] : { events };
    },
  );

  app.get<{ Querystring: { from: string; to: string } }>(
    '/organisations/calendars/events',
    {
      config,
      schema: {
        querystring: {
          type: 'object',
          required: ['from', 'to'],
          properties: {
            from: { type: 'string', pattern: '^\\d{8}T\\d{6}$' },
            to: { type: 'string', pattern: '^\\d{8}T\\d{6}$' },
          },
        },
      },
    },
    async ({ town, language, query }) => ({
      events: eventsOf(town, language).filter(
        ({ start, end }) => compact(end) >= query.from && compact(start) <= query.to,
      ),
    }),
  );

  app.get('/organisations/calendars/categories', async ({ town, language, person }) => ({
    categories: eventCategoriesOf(town, person.favouriteEvents, language),
  }));

  app.get<{ Params: { id: string } }>(
    '/organisations/calendars/events/:id/ics',
    { config },
    async ({ town, language, params }, reply) => {
      const event = eventsOf(town, language).find(({ _id }) => _id === params.id);
      if (!event) throw notFound();
      return reply.type('text/calendar').send(calendarFile([event]));
    },
  );

  app.get('/organisations/resources', async ({ town, language }) =>
    // The last one first: their order is for the client to make.
    town.resources.toReversed().map((resource) => ({
      name: resource.name[language],
      description: resource.description[language],
      caption: resource.caption[language],
      icon: resource.icon,
      link: resource.link,
      onClickMessage: resource.onClickMessage?.[language],
      order: town.resources.indexOf(resource),
    })),
  );
}

const compact = (date: string) => date.replace(/[-:]/g, '').slice(0, 15);

function keepFile(folder: string, name: string, type: string, bytes: Buffer) {
  uploads.files.set(`${folder}/${name}`, { type, bytes });
  return `${gatewayUrl}/uploads/${folder}/${name}`;
}

function collectionsCalendar(town: Town, { year, area }: YearOfArea['Querystring'], language: Language) {
  const events = collectionsOf(town, Number(year), area, language).map(({ day, record }) => ({
    _id: idOf(`${day.getTime()} ${record.name} ${record.areas?.join()}`),
    title: record.name,
    location: record.areas?.join(', '),
    start: stamp(new Date(day.getTime() + 7 * 3600 * 1000)),
    end: stamp(new Date(day.getTime() + 8 * 3600 * 1000)),
  }));
  return keepFile(
    'ics-files',
    `${town.subdomain}-${year}.ics`,
    'text/calendar',
    Buffer.from(calendarFile(events)),
  );
}
