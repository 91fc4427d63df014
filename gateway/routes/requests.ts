import type { FastifyInstance } from 'fastify';
import type { Address } from '../data/person';
import { describeRequest, requestCategoriesOf, seedRequests, type StoredRequest } from '../data/requests';
import { notFound, Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { pageOf, pageQuery, type PageQuery } from '../platform/paging';
import { body, filled, texts } from '../platform/schema';
import { personId } from '../data/people';
import { keepState } from '../platform/state';
import { text } from '../values/text';
import { documents, keepUpload } from '../platform/uploads';

const filed = keepState(
  () => ({ requests: seedRequests(personId('camille.gagnon@example.com')) }),
  ({ requests }) => ({ requests }),
);

interface NewRequest {
  category: string;
  subject: string;
  description: string;
  address?: Address;
  linkedPieces: string[];
}

export function requestRoutes(app: FastifyInstance) {
  app.get<PageQuery>('/requests', { schema: pageQuery }, async ({ town, person, language, query }) => {
    const own = filed.requests.filter(
      (entry) => entry.town === town.tag && entry.owner === person.profile._id,
    );
    return pageOf(
      own.map((entry) => describeRequest(entry, language)),
      query,
    );
  });

  app.get('/requests/nearMe', async ({ town, language }) =>
    filed.requests
      .filter((entry) => entry.town === town.tag && entry.isPublic)
      .map((entry) => describeRequest(entry, language))
      // This list alone names them by `id`.
      .map(({ _id, ...request }) => ({ id: _id, ...request })),
  );

  app.get('/requests/categories', async ({ language }) => requestCategoriesOf(language));

  app.get<{ Params: { id: string } }>('/requests/:id', async ({ town, person, language, params }) => {
    const found = filed.requests.find((entry) => entry._id === params.id && entry.town === town.tag);
    if (!found || (found.owner !== person.profile._id && !found.isPublic)) throw notFound();
    return describeRequest(found, language);
  });

  app.post('/requests/fileupload/temp', async (request, reply) =>
    reply.code(201).send([await keepUpload(request, documents)]),
  );

  app.post<{ Body: NewRequest }>(
    '/requests',
    {
      schema: body(
        {
          category: filled,
          subject: filled,
          description: { ...filled, maxLength: 1000 },
          linkedPieces: texts,
        },
        { address: { type: 'object' } },
      ),
    },
    async ({ town, person, language, body: sent }, reply) => {
      const category = requestCategoriesOf(language).find(({ id }) => id === sent.category);
      if (!category?.subjects.some(({ id }) => id === sent.subject)) {
        throw new Refusal(400, text('Unknown category or subject', 'Catégorie ou sujet inconnu'));
      }
      const created: StoredRequest = {
        _id: newId(),
        town: town.tag,
        owner: person.profile._id,
        requestNum: `${town.tag.slice(0, 3)}-${2000 + filed.requests.length}`,
        status: 'WAITING',
        isPublic: false,
        updated_at: new Date().toISOString(),
        ...sent,
      };
      filed.requests.unshift(created);
      return reply.code(201).send(describeRequest(created, language));
    },
  );
}
