/*
 * Pins the values that the models share with the outside, so that a changed string, number or
 * order fails here first. The expected values are written out or built in the tests instead of
 * being taken from the models, which means that a deliberate change has to be made in both places.
 */
import {
  CardExpirationDelayTime,
  ConfigurationTypeVisibility,
  ConfigurationVisibility,
  Icon,
  ParkingExpirationDelayTime,
  Permissions,
  TicketOperation,
} from './index';

describe('wire vocabulary', () => {
  it('names each icon class after its member, but for the glyphs with a class of their own', () => {
    // The rule is lower case with hyphens for underscores. CAMPING_TENT would give
    // 'icon-camping-tent', but its class ends in '-3', so it is kept as an exception.
    const exceptions = Object.entries(Icon).filter(
      ([member, icon]) => icon !== `icon-${member.toLowerCase().replaceAll('_', '-')}`,
    );

    // Catches an added or removed icon that follows the rule, which the list of exceptions would
    // not show.
    expect(Object.keys(Icon)).toHaveLength(233);
    expect(Object.fromEntries(exceptions)).toEqual({
      AMBULANCE: 'icon-ambulance-5',
      BEACH: 'icon-beach-6',
      CAMPING_TENT: 'icon-camping-tent-3',
      FIRE_EXTINGUISHER_SIGN: 'icon-fire-extinguisher-sign-4',
      SAIL_SHIP: 'icon-sail-ship-7',
      SCHOOL_BUS: 'icon-school-bus-side-1',
      SHIELD_2: 'icon-shield-2-2',
      UNIE906: 'icon-uniE906',
      UNIE907: 'icon-uniE907',
      UNIE930: 'icon-uniE930',
      UNIE931: 'icon-uniE931',
      COMPOST: 'icon-compost-bin',
    });
  });

  it('grants view, create, delete and update on every subject, and e-mail on some', () => {
    const withEmail = ['CARD_NUVIK', 'CARD_CITIZEN', 'CARD_LIBRARY', 'CARD_SPORTS', 'FAMILY', 'REQUEST'];
    const subjects = [
      ...[
        'NOTICE',
        'NOTICE_CATEGORY',
        'PROFILE',
        'CARD_NUVIK',
        'CARD_CITIZEN',
        'CARD_LIBRARY',
        'CARD_SPORTS',
      ],
      ...['SUBSCRIPTION', 'FAMILY', 'REQUEST', 'SERVICE_STATE', 'CONSULTATION', 'CONFIGURATION', 'RECEIPT'],
      'EXTERNAL_SYSTEM',
    ];
    // Built in the order of the enum: NOTICE gives VIEW_NOTICE, CREATE_NOTICE, DELETE_NOTICE and
    // UPDATE_NOTICE, and CARD_NUVIK has EMAIL_CARD_NUVIK as a fifth.
    const expected = subjects.flatMap((subject) =>
      ['VIEW', 'CREATE', 'DELETE', 'UPDATE', ...(withEmail.includes(subject) ? ['EMAIL'] : [])].map(
        (right) => `${right}_${subject}`,
      ),
    );
    // ACCESS has two rights only and so does not fit the pattern; ROLE comes after it, and the
    // order counts.
    expected.push('VIEW_ACCESS', 'UPDATE_ACCESS', 'VIEW_ROLE', 'CREATE_ROLE', 'DELETE_ROLE', 'UPDATE_ROLE');

    // Arrays are compared in order, so moving a member fails too. Checking values and keys against
    // one list proves that each member equals its own name.
    expect(Object.values(Permissions)).toEqual(expected);
    expect(Object.keys(Permissions)).toEqual(expected);
  });

  it.each([
    ['NUVIK_CARD_RENEWAL', ['NUVIK_CARD_RENEWAL', 'CITIZEN_CARD_RENEWAL']],
    ['LIBRARY_CARD_RENEWAL', ['LIBRARY_CARD_CREATION', 'LIBRARY_CARD_RENEWAL']],
    ['CITIZEN_CARD_RENEWAL', []],
    ['LIBRARY_CARD_CREATION', []],
  ])('reads the ticket operation %s as %j', (wire, members) => {
    // Searched by value, because several members may carry the same string; an empty list means
    // that no member carries it.
    const matches = Object.entries(TicketOperation).filter(([, operation]) => operation === wire);

    expect(matches.map(([member]) => member)).toEqual(members);
  });

  it('offers the reminder delays in order', () => {
    // In seconds: MINUTE_5 is 5 × 60 = 300. Comparing entries rather than an object also fixes
    // their order.
    expect(Object.entries(ParkingExpirationDelayTime)).toEqual([
      ['MINUTE_5', 300],
      ['MINUTE_10', 600],
      ['MINUTE_15', 900],
      ['MINUTE_30', 1800],
    ]);
    expect(Object.entries(CardExpirationDelayTime)).toEqual([
      ['DAY_1', 86_400],
      ['WEEK_1', 604_800],
      ['MONTH_1', 25_920_000],
    ]);
  });

  it('keeps the documents with secrets and inner workings private', () => {
    const documents = Object.entries(ConfigurationTypeVisibility);
    const isPrivate = documents.filter(([, visibility]) => visibility === ConfigurationVisibility.PRIVATE);

    // Counts public documents as well, so a new one fails here whichever visibility it gets.
    expect(documents).toHaveLength(16);
    expect(isPrivate.map(([document]) => document)).toEqual([
      'client-access',
      'configured-connectors',
      'connector-queue',
      'credentials',
      'email',
      'menus',
      'microservices',
      'notice',
    ]);
  });
});
