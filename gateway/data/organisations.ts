import { idOf } from '../values/ids';
import { text, type Language } from '../values/text';
import { cardConfigurations } from './cards';
import { logoUrl, type Town } from './town';

const taxes = {
  QC: [
    { name: 'TPS/GST', rate: 0.05 },
    { name: 'TVQ/QST', rate: 0.09975 },
  ],
  ON: [{ name: 'HST', rate: 0.13 }],
};

export const taxesOf = (town: Town) => taxes[town.province];

export const areaId = (town: Town, index: number) => idOf(`${town.tag} area ${index}`);

export const areasOf = (town: Town, language: Language) =>
  town.areas.map((area, index) => ({
    id: areaId(town, index),
    name: area[language],
  }));

export function organisationOf(town: Town, language: Language) {
  const { lat, lon } = town.centre;
  return {
    _id: idOf(`organisation ${town.tag}`),
    name: town.name,
    tag: town.tag,
    logo: logoUrl(town),
    subdomain: town.subdomain,
    bounds: {
      center: town.centre,
      southWest: { lat: lat - town.reach, lon: lon - town.reach * 1.4 },
      northEast: { lat: lat + town.reach, lon: lon + town.reach * 1.4 },
    },
    hidden: town.hidden,
    subscriptions: {},
    taxes: taxesOf(town),
    entryRoute: town.entryRoute,
    mapZoom: town.zoom,
    address: {
      number: town.address.number,
      streetName: town.address.street,
      city: town.name,
      province: town.province,
      postCode: town.address.postCode,
      latitude: lat,
      longitude: lon,
    },
    configuredChannels: town.channels,
    stateShortCode: town.province,
    areas: areasOf(town, language),
    colour: town.colour,
  };
}

/** What the platform lays out when a town has no card print of its own. */
const printLayout = {
  outlineCuttingHelp: true,
  cardType: { display: true, x: 72, y: 12 },
  residency: { display: true, x: 72, y: 20 },
  photo: { display: true, x: 8, y: 28, width: 20, height: 20 },
  orgLogo: { display: true, x: 8, y: 6, width: 8, height: 8 },
  nuvikLogo: { display: true, x: 112, y: 6, width: 16, height: 4.4 },
  name: { display: true, x: 72, y: 44, maxWidth: 30 },
  address: { display: true, x: 72, y: 54 },
  scanCode: { display: true, x: 100, y: 28, width: 22, height: 22 },
  cardCode: { display: true, x: 118, y: 76 },
  expiration: {
    display: true,
    x: 31,
    y: 88,
    stringType: 'short',
    rectangle: { x: 4, y: 82, width: 54, height: 9 },
  },
};

export const coreConfiguration = {
  maximumFileAttachments: 5,
  defaultCardPrint: {
    qrCode: printLayout,
    barCode: {
      ...printLayout,
      cardType: { display: true, x: 66, y: 12 },
      residency: { display: true, x: 66, y: 20 },
      name: { display: true, x: 48, y: 36, maxWidth: 50 },
      address: { display: false, x: 48, y: 50 },
      scanCode: { display: true, x: 48, y: 54, width: 88, height: 16 },
      cardCode: { display: true, x: 92, y: 76 },
    },
  },
  appUpdate: {
    ios: { forceUpdateOlderThan: '1.80.0', recommendUpdateOlderThan: '1.88.0' },
    android: { forceUpdateOlderThan: '1.80.0', recommendUpdateOlderThan: '1.88.0' },
  },
};

/** Settings of what a town does not offer are absent. */
export function configurationOf(town: Town) {
  const offers = (...modules: string[]) => modules.some((module) => town.modules.includes(module));
  const offersCards = offers('CARD');
  return {
    name: town.name,
    lang: { available: town.languages, default: town.languages[0] },
    support: { cards: offersCards ? cardConfigurations : [] },
    family: offers('CARD', 'FAMILY') ? family : undefined,
    subTypes: offersCards ? subTypes : undefined,
    request: offers('REQUEST') ? { maxAttachments: 3 } : undefined,
    primaryCard: offersCards ? { type: 'CITIZEN', propagateToEnabledCards: true } : undefined,
    modules: town.modules,
    contactInformation: {
      website: town.website,
      phoneNumber: town.phone,
      email: `info@${town.subdomain}.example`,
    },
    colour: town.colour && '#f0f2f7',
    ...town.configuration,
  };
}

const family = {
  maxFamilyMember: 8,
  proofOfIdentityCount: 1,
  links: ['CHILD', 'PARENT', 'OTHER'],
  instructions: text(
    '<p>Attach a birth certificate or a court order.</p>',
    '<p>Joignez un certificat de naissance ou un jugement.</p>',
  ),
};

const subTypes = [
  { tag: 'RESIDENT', name: text('Resident', 'Résident'), color: '#3f7f1d' },
  { tag: 'NONRESIDENT', name: text('Non-resident', 'Non-résident'), color: '#526483' },
];
