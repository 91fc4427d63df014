import { outsideUrl } from '../settings';
import { idOf } from '../values/ids';
import type { Person, Profile, Standing } from './person';
import { seedReceipts } from './receipts';
import { linkFamily } from './family';
import { categoryId } from './notices';
import { areaId } from './organisations';
import { kestrin } from './towns/kestrin';
import { lorimont } from './towns/lorimont';

export const demoPassword = 'Bonjour2024';

export const personId = (email: string) => idOf(`person ${email}`);

const portraitUrl = (name: string) => `${outsideUrl}/images/prod/portraits/${encodeURIComponent(name)}.svg`;

const expiresIn = (years: number) => String(new Date().getFullYear() + years);

const inDays = (days: number) => new Date(Date.now() + days * 24 * 3600 * 1000).toISOString();

export function newPerson(
  profile: Pick<Profile, 'email' | 'firstName' | 'lastName'> & Partial<Profile>,
  standing: Standing,
  password = demoPassword,
): Person {
  return {
    profile: {
      _id: personId(profile.email),
      addresses: [],
      preferences: { organisations: [{ tag: 'LORIMONT', order: 0 }], reminders: [], areas: [] },
      noticeCategories: [],
      cellPhoneValidated: false,
      emailValidate: standing === 'active',
      organisations: ['LORIMONT'],
      creditCards: [],
      channelSubscriptions: [],
      linkedAccounts: [],
      shopLikes: [],
      ...profile,
    },
    password,
    standing,
    wallets: {},
    family: [],
    receipts: [],
    favouriteEvents: [],
  };
}

const home = {
  number: '42',
  streetName: 'avenue des Érables',
  unit: '3',
  city: 'Lorimont',
  province: 'Québec',
  postCode: 'G1R 2K8',
  country: 'CA',
  latitude: 46.8079,
  longitude: -71.2391,
  isPrimary: true,
};

function camille(): Person {
  const person = newPerson(
    {
      email: 'camille.gagnon@example.com',
      secEmail: 'camille.gagnon@travail.example.com',
      firstName: 'Camille',
      lastName: 'Gagnon',
      picture: portraitUrl('camille'),
      phone: '(418) 555-0134',
      cellPhone: '(418) 555-0188',
      cellPhoneValidated: true,
      sex: 'female',
      birthDate: '1984-05-17T00:00:00.000Z',
      addresses: [home],
      preferences: {
        organisations: ['LORIMONT', 'KESTRIN', 'TESSALOUP', 'QORA', 'ORLAC', 'OSTRAVEL', 'CORVANE'].map(
          (tag, order) => ({ tag, order }),
        ),
        reminders: [
          { type: 'PARKING_EXPIRATION', delayAmount: 600, channels: ['EMAIL', 'PUSH'] },
          { type: 'CARD_EXPIRATION', delayAmount: 604800, channels: ['EMAIL'] },
        ],
        areas: [{ area: areaId(lorimont, 0), organisation: 'LORIMONT' }],
      },
      noticeCategories: [
        categoryId(lorimont, 'emergency'),
        categoryId(lorimont, 'water'),
        categoryId(kestrin, 'roads'),
      ],
      organisations: ['LORIMONT', 'KESTRIN', 'TESSALOUP', 'QORA', 'ORLAC', 'OSTRAVEL', 'CORVANE'],
      channelSubscriptions: [
        { organisation: 'LORIMONT', channelTypes: ['EMAIL', 'SMS'] },
        { organisation: 'KESTRIN', channelTypes: ['EMAIL'] },
      ],
      creditCards: [
        {
          _id: idOf('saved card visa'),
          name: 'Carte du quotidien',
          ownerName: 'Camille Gagnon',
          token: 'saved-visa',
          cardType: 'visa',
          favorite: true,
          expirationMonth: '08',
          expirationYear: expiresIn(2),
          lastDigits: '1111',
        },
        {
          _id: idOf('saved card master'),
          name: '',
          ownerName: 'Camille Gagnon',
          token: 'saved-master',
          cardType: 'master',
          favorite: false,
          expirationMonth: '12',
          expirationYear: expiresIn(1),
          lastDigits: '4444',
        },
      ],
      shopLikes: [],
    },
    'active',
  );
  const holder = {
    firstName: 'Camille',
    lastName: 'Gagnon',
    // As most people's photos, no drawing.
    photo: `${outsideUrl}/images/prod/portraits/camille.jpg`,
    sex: 'female',
    birthDate: '1984-05-17T00:00:00.000Z',
    address: home,
    subType: 'RESIDENT',
  };
  person.wallets = {
    LORIMONT: [
      {
        _id: idOf('citizen card'),
        cardType: 'CITIZEN',
        status: 'ACTIVE',
        code: 'LOR-204518',
        expirationDate: inDays(400),
        ...holder,
      },
      {
        _id: idOf('library card'),
        cardType: 'LIBRARY',
        status: 'ACTIVE',
        code: '21000000204518',
        expirationDate: inDays(20),
        ...holder,
      },
    ],
    KESTRIN: [
      { _id: idOf('leisure card'), cardType: 'LEGACY', status: 'ACTIVE', code: 'KST1042', ...holder },
    ],
    TESSALOUP: [
      {
        _id: idOf('expired card'),
        cardType: 'CITIZEN',
        status: 'EXPIRED',
        code: 'TES-88120',
        expirationDate: inDays(-40),
        ...holder,
      },
      { _id: idOf('refused card'), cardType: 'SPORTS', status: 'REFUSED', ...holder },
    ],
    CORVANE: [
      {
        _id: idOf('constrained card'),
        cardType: 'CITIZEN',
        status: 'ACTIVE',
        code: 'COR-300417',
        expirationDate: inDays(300),
        constraints: { displayInfo: false, message: 'Abonnement annuel requis' },
        ...holder,
      },
    ],
  };
  person.receipts = seedReceipts();
  return person;
}

const member = (
  email: string,
  firstName: string,
  lastName: string,
  birthDate: string,
  sex: string,
  standing: Standing,
) =>
  newPerson(
    { email, firstName, lastName, birthDate, sex, picture: portraitUrl(firstName), addresses: [home] },
    standing,
  );

/** The people who live on the platform at each start; the README tells what each is good for. */
export function seedPeople(): Person[] {
  const main = camille();
  const leo = member(
    'leo.gagnon@example.com',
    'Léo',
    'Gagnon',
    '2014-03-02T00:00:00.000Z',
    'male',
    'noAccount',
  );
  leo.profile.phone = '(418) 555-0134';
  const rose = member(
    'rose.gagnon@example.com',
    'Rose',
    'Gagnon',
    '2017-11-23T00:00:00.000Z',
    'female',
    'noAccount',
  );
  const marc = member(
    'marc.tremblay@example.com',
    'Marc',
    'Tremblay',
    '1979-07-30T00:00:00.000Z',
    'male',
    'active',
  );
  const denise = member(
    'denise.roy@example.com',
    'Denise',
    'Roy',
    '1956-01-12T00:00:00.000Z',
    'female',
    'active',
  );
  const hugo = member(
    'hugo.morel@example.com',
    'Hugo',
    'Morel',
    '1982-09-08T00:00:00.000Z',
    'male',
    'active',
  );
  const cottage = {
    ...home,
    number: '7',
    unit: undefined,
    streetName: 'chemin du Lac',
    isPrimary: false,
  };
  Object.assign(hugo.profile, { phone: '(418) 555-0171', addresses: [home, cottage] });
  const odette = member('', 'Odette', 'Gagnon', '1938-02-27T00:00:00.000Z', 'female', 'noAccount');
  Object.assign(odette.profile, {
    _id: idOf('person without e-mail'),
    phone: '(418) 555-0102',
    picture: undefined,
  });
  linkFamily(main, hugo, 'SPOUSE', { familyApproved: true, cityApproved: true });
  linkFamily(main, odette, 'PARENT', { familyApproved: true, cityApproved: true });
  linkFamily(main, leo, 'CHILD', { familyApproved: true, cityApproved: true });
  linkFamily(main, rose, 'CHILD', { familyApproved: true, cityApproved: false });
  linkFamily(marc, main, 'OTHER', { familyApproved: false, cityApproved: false });
  linkFamily(main, denise, 'PARENT', { familyApproved: false, cityApproved: false });
  linkUniversity(marc, 'Employee', false);
  linkUniversity(denise, 'Student', true);
  return [
    main,
    // Has only just confirmed the account: nothing beyond a name.
    newPerson({ email: 'noah.nouveau@example.com', firstName: 'Noah', lastName: 'Nouveau' }, 'active'),
    newPerson(
      {
        email: 'olivia.harrow@example.com',
        firstName: 'Olivia',
        lastName: 'Harrow',
        preferences: {
          language: 'en',
          organisations: [{ tag: 'PORTHARROW', order: 0 }],
          reminders: [],
          areas: [],
        },
        organisations: ['PORTHARROW'],
      },
      'active',
    ),
    newPerson(
      { email: 'alex.nonverifie@example.com', firstName: 'Alex', lastName: 'Nonvérifié' },
      'unverified',
    ),
    newPerson({ email: 'julie.fusion@example.com', firstName: 'Julie', lastName: 'Fusion' }, 'merged'),
    newPerson({ email: 'panne@example.com', firstName: 'Paul', lastName: 'Panne' }, 'broken'),
    newPerson({ email: 'ines.invitee@example.com', firstName: 'Inès', lastName: 'Invitée' }, 'invited'),
    leo,
    rose,
    marc,
    denise,
    hugo,
    odette,
    jeanne(),
  ];
}

/** No relative yet, but one can be found by her cards. */
function jeanne(): Person {
  const person = member(
    'jeanne.caron@example.com',
    'Jeanne',
    'Caron',
    '2001-06-14T00:00:00.000Z',
    'female',
    'active',
  );
  person.profile.addresses = [
    {
      ...home,
      number: '12',
      streetName: 'rue King Nord',
      unit: undefined,
      city: 'Kestrin',
      postCode: 'J1H 2A4',
      latitude: 45.4117,
      longitude: -71.8868,
    },
  ];
  const card = { cardType: 'CITIZEN', status: 'ACTIVE', firstName: 'Jeanne', lastName: 'Caron' };
  person.wallets = {
    LORIMONT: [{ _id: idOf('card of Jeanne'), code: 'LOR-310077', ...card }],
    KESTRIN: [{ _id: idOf('other card of Jeanne'), code: 'KST2077', ...card, cardType: 'LEGACY' }],
  };
  return person;
}

function linkUniversity({ profile }: Person, role: string, expired: boolean) {
  profile.linkedAccounts = [
    {
      provider: 'qora-id',
      organisation: 'QORA',
      identifier: `${profile.lastName}@qora.example`,
      role,
      expired,
    },
  ];
  profile.organisations.push('QORA');
  profile.preferences.organisations.push({ tag: 'QORA', order: 1 });
}
