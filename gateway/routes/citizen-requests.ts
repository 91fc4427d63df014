import type { FastifyInstance } from 'fastify';
import {
  describeCitizenRequest,
  externalIdFor,
  received,
  requestCategoriesOf,
  requestStatesOf,
  seedCitizenRequests,
  type StoredCitizenRequest,
} from '../data/citizen-requests';
import { Refusal } from '../platform/errors';
import { body, filled, flag, texts, words } from '../platform/schema';
import { keepState } from '../platform/state';
import { isUpload } from '../platform/uploads';
import { newId } from '../values/ids';
import { text } from '../values/text';

const filed = keepState(
  () => ({ citizenRequests: seedCitizenRequests() }),
  ({ citizenRequests }) => ({ citizenRequests }),
);

type NewRequest = Pick<
  StoredCitizenRequest,
  'description' | 'category' | 'subCategory' | 'location' | 'files' | 'isPrivate'
>;

const address = [
  'formattedAddress',
  'unit',
  'number',
  'direction',
  'street',
  'streetName',
  'typeStreet',
  'city',
  'province',
  'postCode',
  'country',
];

const location = {
  type: ['object', 'null'],
  required: ['type', 'geometry', 'address'],
  properties: {
    type: { enum: ['home', 'address', 'coordinates'] },
    geometry: {
      type: 'object',
      required: ['type', 'coordinates'],
      properties: {
        type: { const: 'Point' },
        coordinates: { type: 'array', minItems: 2, maxItems: 2, items: { type: 'number' } },
      },
    },
    address: {
      type: 'object',
      required: address,
      properties: Object.fromEntries(address.map((name) => [name, words])),
    },
  },
};

export function citizenRequestRoutes(app: FastifyInstance) {
  app.get<{ Querystring: { search?: string } }>('/request-v2/request-category', async ({ language, query }) =>
    requestCategoriesOf(language, query.search),
  );

  app.get('/request-v2/request-status', async ({ language }) => requestStatesOf(language));

  /** Everything filed in the town, private or not: who may see what is left to the client. */
  app.get<{ Querystring: { status?: string; category?: string } }>(
    '/request-v2/request',
    async ({ town, language, query: { status, category } }) => {
      const requests = filed.citizenRequests
        .filter((entry) => entry.town === town.tag)
        .filter((entry) => (!status || entry.state === status) && (!category || entry.category === category))
        .map((entry) => describeCitizenRequest(entry, language));
      // Some towns' back ends count along.
      return town.tag === 'TESSALOUP' ? { requests, total: requests.length } : requests;
    },
  );

  app.post<{ Body: NewRequest }>(
    '/request-v2/request',
    {
      schema: body(
        { description: filled, category: filled, location, files: texts, isPrivate: flag },
        { subCategory: filled },
      ),
    },
    async ({ town, person, language, body: sent }, reply) => {
      const category = requestCategoriesOf(language).find(({ _id }) => _id === sent.category);
      const subjects = category?.subCategories ?? [];
      if (!category || subjects.length > 0 !== subjects.some(({ _id }) => _id === sent.subCategory))
        throw new Refusal(
          400,
          text('Unknown category or subcategory', 'Catégorie ou sous-catégorie inconnue'),
        );
      if (!sent.files.every(isUpload)) throw new Refusal(400, text('Unknown file', 'Fichier inconnu'));

      const now = new Date().toISOString();
      const number = 3000 + filed.citizenRequests.length;
      const created: StoredCitizenRequest = {
        ...sent,
        _id: newId(),
        town: town.tag,
        requestId: number,
        ...externalIdFor(sent.category, number),
        user: person.profile._id,
        state: requestStatesOf(language)[0]?._id ?? '',
        history: [{ message: received, date: now }],
        createdAt: now,
      };
      filed.citizenRequests.unshift(created);
      return reply.code(201).send({ requestId: created.requestId, externalId: created.externalId });
    },
  );
}
