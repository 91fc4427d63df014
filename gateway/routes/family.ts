/*
 * Serves a person's family: lists members, adds them, confirms or removes ties, and edits members'
 * profiles. A member is either created as a new person or found among those already registered,
 * and linkFamily then records the tie with its approvals. Routes with a member's id in the path go
 * through familyMember, which answers 404 without a tie, before they read or change anything. The
 * confirm route takes its ids from the body and makes the same check itself.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { changeTie, linkFamily, tieBetween } from '../data/family';
import { describeFamily, memberOf } from '../platform/family';
import { newPerson } from '../data/people';
import type { Address, Person, Profile } from '../data/person';
import { notFound, Refusal } from '../platform/errors';
import { newId } from '../values/ids';
import { body, filled, flag, texts, words } from '../platform/schema';
import { personByEmail, personById, registry } from '../platform/people';
import { text } from '../values/text';
import { keepUpload, pictures } from '../platform/uploads';
import { changeableMembers, changeProfile } from './profile';

interface Member {
  Params: { member: string };
}

const link = { enum: ['PARENT', 'CHILD', 'OTHER', 'SPOUSE'] };

interface NewMember {
  firstName: string;
  lastName: string;
  birthDate: string;
  address?: Address;
  phone?: string | null;
  email: string | null;
  sex?: string;
  picture?: string;
  targetLink?: string;
  /** Names the relation where the person's own data is left out. */
  link: string;
}

const newMember = body(
  {
    firstName: { type: 'string', minLength: 2 },
    lastName: { type: 'string', minLength: 2 },
    birthDate: filled,
    proofOfIdentity: texts,
  },
  {
    address: { type: 'object' },
    sex: { enum: ['female', 'male'] },
    targetLink: link,
    sourceLink: link,
    link,
    reference: link,
  },
);
/**
 * Required together in one of the two accepted body shapes; the other asks for userId and link
 * instead.
 */
const ownData = ['address', 'sex', 'targetLink', 'sourceLink'];

interface ExistingMember {
  cardNumber?: string;
  email?: string;
  birthDate: string;
  targetLink: string;
}

/**
 * Finds the member named in the path, provided the signed-in person has a tie to them. An unknown
 * id and a person without a tie get the same 404, so callers can't tell the two apart.
 */
export function familyMember(request: FastifyRequest<Member>): Person {
  const member = personById(request.params.member);
  if (!member || !tieBetween(request.person, member.profile._id)) throw notFound();
  return member;
}

export function familyRoutes(app: FastifyInstance) {
  app.get('/profile/family', async ({ person, town }) => describeFamily(person, town.tag));

  app.get('/profile/family/links', async () => ['CHILD', 'PARENT', 'OTHER']);

  app.post<{ Body: NewMember }>(
    '/profile/family',
    {
      schema: {
        body: { ...newMember.body, anyOf: [{ required: ownData }, { required: ['userId', 'link'] }] },
      },
    },
    async ({ person, body: sent }, reply) => {
      // A null or empty email skips this check, so any number of members can be added without one.
      if (sent.email && personByEmail(sent.email)) {
        throw new Refusal(
          409,
          text('An account with this email already exists.', 'Un compte avec ce courriel existe déjà.'),
        );
      }
      // targetLink falls back to link, since the body shape without the person's own data names
      // the relation there.
      const {
        firstName,
        lastName,
        birthDate,
        address,
        phone,
        email,
        sex,
        picture,
        targetLink = sent.link,
      } = sent;
      const _id = newId();
      const member = newPerson(
        {
          _id,
          email: email ?? '',
          firstName,
          lastName,
          birthDate,
          picture,
          sex,
          phone: phone ?? undefined,
          addresses: address ? [address] : [],
        },
        'noAccount',
      );
      registry.people.push(member);
      // Someone created here counts as approved by the family at once, with the city's approval
      // still open. Linking an existing person, below, starts with neither.
      linkFamily(person, member, targetLink, { familyApproved: true, cityApproved: false });
      return reply.code(201).send({});
    },
  );

  app.post<{ Body: ExistingMember }>(
    '/profile/family/link',
    {
      schema: body(
        { birthDate: filled, targetLink: link, sourceLink: link, proofOfIdentity: texts },
        { cardNumber: filled, email: filled },
      ),
    },
    async ({ person, town, body: sent }, reply) => {
      // Either the email, ignoring case, or a card code from the current town's wallet identifies
      // the person, and the first match wins. The checks for undefined matter: without the one on
      // code, a request that has no cardNumber would match a wallet entry that has no code.
      const member = registry.people.find(
        ({ profile, wallets }) =>
          (sent.email !== undefined && profile.email.toLowerCase() === sent.email.toLowerCase()) ||
          wallets[town.tag]?.some(({ code }) => code !== undefined && code === sent.cardNumber),
      );
      // Nobody found, the person themself and a wrong birth date all give the same 404. Only the
      // first ten characters of the dates are compared, so '1990-04-02T00:00:00Z' matches
      // '1990-04-02'. A member without a birth date can't be linked this way.
      if (
        !member ||
        member === person ||
        member.profile.birthDate?.slice(0, 10) !== sent.birthDate.slice(0, 10)
      )
        throw notFound();
      linkFamily(person, member, sent.targetLink, { familyApproved: false, cityApproved: false });
      return reply.code(201).send({});
    },
  );

  app.patch<{ Body: { id: string; family_member_id: string; confirmed: boolean } }>(
    '/profile/family/confirm',
    { schema: body({ id: filled, family_member_id: filled, confirmed: flag }) },
    async (request) => {
      const { id, family_member_id, confirmed } = request.body;
      const member = personById(family_member_id);
      // The body's id must be the caller's own, and the other person must already be tied to them.
      if (id !== request.person.profile._id || !member || !tieBetween(request.person, family_member_id))
        throw notFound();
      // Declining marks the tie deleted; it does not leave it waiting for approval.
      changeTie(request.person, member, confirmed ? { familyApproved: true } : { deleted: true });
      return {};
    },
  );

  app.get<Member>('/profile/family/:member', async (request) => memberOf(familyMember(request)));

  // The email may be changed here beside the fields that changeableMembers allows.
  app.patch<Member & { Body: Partial<Profile> }>(
    '/profile/family/:member',
    { schema: body({}, { ...changeableMembers, email: words }) },
    async (request) => {
      const member = familyMember(request);
      changeProfile(member, request.body);
      return {};
    },
  );

  app.delete<Member>('/profile/family/:member', async (request) => {
    // familyMember runs first, as an argument, so a missing tie ends in 404 before anything
    // changes. This route does not take the member out of registry.people.
    changeTie(request.person, familyMember(request), { deleted: true });
    return {};
  });

  app.post<Member>('/profile/family/:member/picture', async (request, reply) => {
    // Called only for its check: without a tie it throws before the upload is kept.
    familyMember(request);
    return reply.code(201).send({ url: await keepUpload(request, pictures) });
  });
}
