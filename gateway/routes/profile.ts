import { randomInt } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import { post, sendLink, sendPhoneCode } from '../platform/mails';
import { organisationOf } from '../data/organisations';
import { newPerson } from '../data/people';
import { describeAccount, type Person, type Profile } from '../data/person';
import { townByTag } from '../data/towns';
import { mustBeSelf, namedTown } from '../platform/access';
import { describeFamily } from '../platform/family';
import { done } from '../platform/done';
import { Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { withoutGaps } from '../values/filled';
import { omit } from '../values/omit';
import { body, filled, list, texts, words } from '../platform/schema';
import { personByEmail, registry } from '../platform/people';
import { text } from '../values/text';
import { keepUpload, pictures } from '../platform/uploads';
import { joinTown, readLink } from './auth';

interface ById {
  Params: { id: string };
}

const emailTaken = () =>
  new Refusal(
    409,
    text('An account with this email already exists.', 'Un compte avec ce courriel existe déjà.'),
  );

/** What a citizen has never given is no part of the record. */
export const profileOf = (person: Person) => ({
  ...withoutGaps(omit(person.profile, 'geolocation')),
  preferences: withoutGaps(person.profile.preferences),
  organisations: person.profile.organisations.map((tag) => ({ tag })),
  family: person.profile.organisations.map((tag) => ({
    organisation: tag,
    links: describeFamily(person, tag),
  })),
  linkedAccounts: person.profile.linkedAccounts.length
    ? person.profile.linkedAccounts.map(describeAccount)
    : undefined,
});

/** Ten digits as the client's mask writes them, or nothing. */
const phone = { type: ['string', 'null'], pattern: '^(\\(\\d{3}\\) \\d{3}-\\d{4})?$' };

export const changeableMembers = {
  firstName: filled,
  lastName: filled,
  email: { type: 'string', pattern: '^[^@\\s]+@[^@\\s]+$' },
  secEmail: words,
  phone,
  secPhone: phone,
  cellPhone: phone,
  otherPhone: phone,
  addresses: { type: 'array', items: { type: 'object' } },
  preferences: { type: 'object' },
};

export function changeProfile(person: Person, changes: Partial<Profile>) {
  const { email, preferences, cellPhone, ...others } = changes;
  const { profile } = person;
  if (email !== undefined && email !== profile.email) {
    if (personByEmail(email)) throw emailTaken();
    profile.email = email;
    profile.emailValidate = false;
  }
  if (cellPhone !== undefined && cellPhone !== profile.cellPhone) {
    Object.assign(profile, { cellPhone, cellPhoneValidated: false });
  }
  Object.assign(profile, omit(others, '_id', 'creditCards', 'linkedAccounts', 'organisations'), {
    // One member like the others: it is replaced as a whole.
    preferences: preferences
      ? Object.assign({ organisations: [], reminders: [], areas: [] }, preferences)
      : profile.preferences,
  });
}

export function profileRoutes(app: FastifyInstance) {
  app.get('/profile', async ({ person }) => profileOf(person));

  app.patch<ById & { Body: Partial<Profile> }>(
    '/profile/:id',
    { schema: body({}, changeableMembers) },
    async (request) => {
      mustBeSelf(request);
      const { person, language } = request;
      const { secEmail, ...changes } = request.body;
      changeProfile(person, changes);
      // The old communication address stands until the new one is confirmed.
      if (secEmail && secEmail !== person.profile.secEmail)
        sendLink(person, 'confirmEmail', { language, email: secEmail });
      return profileOf(person);
    },
  );

  app.post<ById>('/profile/:id/picture', async (request, reply) => {
    mustBeSelf(request);
    return reply.code(201).send({ url: await keepUpload(request, pictures) });
  });

  app.post<ById & { Body: { uuid: string; deviceType: string } }>(
    '/profile/:id/register-device',
    { schema: body({ uuid: filled, deviceType: { enum: ['ANDROID', 'IOS'] } }) },
    async (request, reply) => {
      mustBeSelf(request);
      request.person.profile.device = { passes: [], ...request.person.profile.device, ...request.body };
      return reply.code(201).send(request.person.profile.device);
    },
  );

  app.delete<ById>('/profile/delete-account/:id', async (request) => {
    mustBeSelf(request);
    registry.people = registry.people.filter((person) => person !== request.person);
    return done;
  });

  organisationPreferences(app);
  signUp(app);
  validation(app);
}

function organisationPreferences(app: FastifyInstance) {
  app.get('/profile/organisation', async ({ person, language }) =>
    person.profile.preferences.organisations.flatMap(({ tag }) => {
      const town = townByTag(tag);
      return town ? [organisationOf(town, language)] : [];
    }),
  );

  app.patch<ById & { Body: { organisations: { tag: string; order: number }[] } }>(
    '/profile/:id/preferences/organisation',
    {
      schema: body({
        organisations: {
          ...list,
          items: {
            type: 'object',
            required: ['tag', 'order'],
            properties: { tag: filled, order: { type: 'integer' } },
          },
        },
      }),
    },
    async (request) => {
      mustBeSelf(request);
      const { preferences } = request.person.profile;
      preferences.organisations = [...request.body.organisations].sort(
        (one, other) => one.order - other.order,
      );
      return preferences;
    },
  );

  app.delete<{ Params: { id: string; tag: string } }>(
    '/profile/:id/preferences/organisation/:tag',
    async (request) => {
      mustBeSelf(request);
      const { preferences } = request.person.profile;
      preferences.organisations = preferences.organisations
        .filter(({ tag }) => tag !== request.params.tag)
        .map(({ tag }, order) => ({ tag, order }));
      return preferences;
    },
  );

  app.patch<{ Body: { categories: string[] } }>(
    '/profile/notices/categories',
    { schema: body({ categories: texts }) },
    async ({ person, body: { categories } }) => (person.profile.noticeCategories = [...new Set(categories)]),
  );

  app.patch<{ Body: { organisation: string; categories: string[] } }>(
    '/profile/preferences/calendar',
    { config: { edition: true }, schema: body({ organisation: filled, categories: texts }) },
    async ({ person, body: { categories } }) => {
      person.favouriteEvents = categories;
      return { categories };
    },
  );
}

function signUp(app: FastifyInstance) {
  app.post<{ Body: { email: string; password: string; firstName: string; lastName: string } }>(
    '/profile/signup',
    {
      config: { open: true, organisation: 'TAG' },
      schema: body({
        firstName: { type: 'string', minLength: 2 },
        lastName: { type: 'string', minLength: 2 },
        password: { type: 'string', minLength: 8 },
        email: changeableMembers.email,
      }),
    },
    async (request, reply) => {
      const { email, firstName, lastName, password } = request.body;
      if (personByEmail(email)) throw emailTaken();
      const town = namedTown(request);
      const person = newPerson(
        {
          _id: newId(),
          email,
          firstName,
          lastName,
          organisations: [],
          preferences: { organisations: [], reminders: [], areas: [] },
        },
        'unverified',
        password,
      );
      joinTown(person, town);
      registry.people.push(person);
      sendLink(person, 'confirmAccount', { language: request.language });
      return reply.code(201).send({ data: profileOf(person) });
    },
  );
}

function validation(app: FastifyInstance) {
  app.patch<{ Body: { token: string } }>(
    '/profile/validate-secondary-email',
    { config: { open: true }, schema: body({ token: filled }) },
    async (request) => {
      const { link, person } = readLink(request.body.token, ['confirmEmail']);
      post.usedTokens.add(link.jti);
      if (link.email === person.profile.email) person.profile.emailValidate = true;
      else person.profile.secEmail = link.email;
      return done;
    },
  );

  app.post<{ Body: { token: string } }>(
    '/profile/resend-confirm-secondary-email',
    { config: { open: true }, schema: body({ token: filled }) },
    async (request, reply) => {
      const { link, person } = readLink(request.body.token, ['confirmEmail'], 'accept');
      sendLink(person, 'confirmEmail', { language: request.language, email: link.email });
      return reply.code(201).send(done);
    },
  );

  app.patch<ById & { Body: { email: string } }>(
    '/profile/:id/sent-validation-email',
    { schema: body({ email: changeableMembers.email }) },
    async (request) => {
      mustBeSelf(request);
      sendLink(request.person, 'confirmEmail', { language: request.language, email: request.body.email });
      return done;
    },
  );

  app.post<ById & { Body: { phoneNumber: string } }>(
    '/profile/:id/send-verification-code',
    { schema: body({ phoneNumber: { type: 'string', pattern: '^\\(\\d{3}\\) \\d{3}-\\d{4}$' } }) },
    async (request, reply) => {
      mustBeSelf(request);
      const { phoneNumber } = request.body;
      const code = String(randomInt(100000, 1000000));
      request.person.phoneCode = { phoneNumber, code };
      sendPhoneCode(phoneNumber, code);
      return reply.code(201).send(done);
    },
  );

  app.patch<ById & { Body: { verificationCode: string } }>(
    '/profile/:id/phone-number/validate',
    { schema: body({ verificationCode: filled }) },
    async (request) => {
      mustBeSelf(request);
      const { person } = request;
      if (person.phoneCode?.code !== request.body.verificationCode) {
        throw new Refusal(
          400,
          text('This code is not the one we sent.', 'Ce code n’est pas celui que nous avons envoyé.'),
        );
      }
      Object.assign(person.profile, { cellPhone: person.phoneCode.phoneNumber, cellPhoneValidated: true });
      person.phoneCode = undefined;
      return done;
    },
  );
}
