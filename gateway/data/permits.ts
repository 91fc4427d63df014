/** The editions of the permit catalogue; towns without one of their own share the last. */
export type Catalogue = 'TESSALOUP' | 'QORA' | 'ORLAC' | '';

/** A permit for sale, as the vendor describes it to one citizen. */
export interface Offer {
  name: string;
  category: string;
  fPrix: number;
  PromoID: number;
  htmlDesc: string;
  availableQty: number;
  QteReservedStaff: number;
  Eligible: number;
  maxQtyRenew: number;
  DateSalesStart: string;
  DateSalesEnd: string;
  DateRenewStart: string;
  DateRenewEnd: string;
  forms: { desc: string; note: string }[] | null;
  options: string[];
  validDates?: Record<'trimesterStartDate' | 'trimesterEndDate' | 'dateStart' | 'dateEnd', string>;
  fPrixQora?: Record<string, number>;
  toc: string;
  /** The parking zone, which decides whether the payroll may pay. */
  group?: number;
  /** What the price was before a discount. */
  fullPrice?: number;
}

export interface VendorPermit {
  id: number;
  name: string;
  fDateRequested: string;
  fLocalisationTxt: string;
  fStatut: string;
  fprix: string;
  fVehicules: string | null;
  attachments: string[];
  fDateValidFrom: string;
  fDateValidTo: string;
  fDesc: string;
  fSousGroupe: number | null;
  fPeriode: string;
  fRenewAvailable: boolean;
  fAlreadyRenewed: boolean;
}

/** A day so many days from now, as the vendor writes it. */
export const day = (fromNow: number) => {
  const date = new Date(Date.now() + fromNow * 24 * 3600 * 1000);
  return date.toLocaleDateString('en-CA', { timeZone: 'America/Toronto' });
};

const always = {
  Eligible: 0,
  maxQtyRenew: 0,
  DateSalesStart: `${day(-30)} 00:00:00`,
  DateSalesEnd: `${day(60)} 23:59:59`,
  DateRenewStart: `${day(-5)} 00:00:00`,
  DateRenewEnd: `${day(25)} 23:59:59`,
  QteReservedStaff: 0,
  forms: null,
  toc: 'La vignette doit être visible dans le pare-brise. Elle ne garantit pas une place et n’est pas remboursable.',
};

const documents = [
  { desc: 'Permis de conduire', note: 'Déposez ici la copie de votre permis' },
  { desc: 'Immatriculation du véhicule', note: 'Déposez ici le certificat d’immatriculation' },
];

/** Permits of towns: the first with documents, one that is only a place on the waiting list, one sold out. */
const townOffers = (first: number): Offer[] => [
  {
    ...always,
    name: 'Vignette de résident, secteur A',
    category: 'Zones résidentielles',
    fPrix: 75,
    PromoID: first,
    htmlDesc: '<p>Du quai jusqu’à la <strong>côte du Loup</strong>, jour et nuit.</p>',
    availableQty: 42,
    forms: documents,
    options: ['Vignette autocollante', 'Rappel par courriel'],
  },
  {
    ...always,
    name: 'Vignette de commerçant',
    category: 'Zones commerciales',
    fPrix: 1240.5,
    PromoID: first + 1,
    htmlDesc: '<p>Du lundi au samedi, de 7 h à 19 h.</p>',
    availableQty: 8,
    options: ['Vignette autocollante'],
  },
  {
    ...always,
    name: 'Vignette de résident, secteur B',
    category: 'Zones résidentielles',
    fPrix: 0,
    PromoID: first + 2,
    htmlDesc: '<p>Complet : inscrivez-vous à la liste d’attente.</p>',
    availableQty: 99,
    options: ['Liste d’attente'],
  },
  {
    ...always,
    name: 'Vignette du port',
    category: 'Zones commerciales',
    fPrix: 310,
    PromoID: first + 3,
    htmlDesc: '<p>Renouvellement des abonnés du port seulement.</p>',
    availableQty: 0,
    Eligible: 1,
    options: ['Vignette autocollante'],
  },
];

const universityYear = {
  validDates: {
    trimesterStartDate: day(-10),
    trimesterEndDate: day(110),
    dateStart: day(-10),
    dateEnd: day(355),
  },
};

const universityOffers: Offer[] = [
  {
    ...always,
    ...universityYear,
    name: 'Zone VERTE',
    category: 'Zone VERTE',
    fPrix: 400,
    PromoID: 701,
    htmlDesc: '<p>Stationnements P3 à P6, à cinq minutes des pavillons.</p>',
    availableQty: 120,
    QteReservedStaff: 30,
    options: ['Hebdomadaire', 'Mensuel', 'Trimestriel', 'Annuel'],
    fPrixQora: { Hebdomadaire: 15, Mensuel: 48, Trimestriel: 150, Annuel: 400 },
    group: 1,
  },
  {
    ...always,
    ...universityYear,
    name: 'Zone JAUNE',
    category: 'Zone JAUNE',
    fPrix: 520,
    PromoID: 702,
    htmlDesc: '<p>Stationnements P1 et P2, devant le pavillon principal.</p>',
    availableQty: 14,
    QteReservedStaff: 10,
    options: ['Mensuel', 'Trimestriel', 'Annuel'],
    fPrixQora: { Mensuel: 62, Trimestriel: 195, Annuel: 520 },
    group: 2,
    fullPrice: 580,
  },
  {
    ...always,
    ...universityYear,
    name: 'Zone ROUGE – souterrain',
    category: 'Zone ROUGE',
    fPrix: 900,
    PromoID: 703,
    htmlDesc: '<p>Une place chauffée, pour un seul véhicule.</p>',
    availableQty: 3,
    options: ['Annuel'],
    fPrixQora: { Annuel: 900 },
    group: 3,
  },
  {
    ...always,
    ...universityYear,
    name: 'Zone BLEUE – été',
    category: 'Zone BLEUE',
    fPrix: 80,
    PromoID: 704,
    htmlDesc: '<p>En vente dès l’ouverture de la session d’été.</p>',
    availableQty: 200,
    DateSalesStart: `${day(90)} 08:00:00`,
    DateSalesEnd: `${day(120)} 23:59:59`,
    options: ['Mensuel'],
    fPrixQora: { Mensuel: 40 },
    group: 4,
  },
];

export const seedOffers = (): Record<Catalogue, Offer[]> => ({
  TESSALOUP: townOffers(101),
  ORLAC: townOffers(201),
  '': townOffers(301),
  QORA: structuredClone(universityOffers),
});

const permit = (
  changes: Partial<VendorPermit> & Pick<VendorPermit, 'id' | 'name' | 'fStatut'>,
): VendorPermit => ({
  fDateRequested: day(-60),
  fLocalisationTxt: 'Tessaloup',
  fprix: '75',
  fVehicules: '12',
  attachments: [],
  fDateValidFrom: day(-50),
  fDateValidTo: day(315),
  fDesc: '<p>Secteur A : du quai jusqu’à la <strong>côte du Loup</strong>.</p>',
  fSousGroupe: null,
  fPeriode: 'Annuel',
  fRenewAvailable: false,
  fAlreadyRenewed: false,
  ...changes,
});

/** Of a town: one permit in every status. `attachments` are addresses without their scheme. */
export const townPermits = (first: number, attachments: string[]): VendorPermit[] => [
  permit({
    id: first,
    name: 'Vignette de résident, secteur A',
    fStatut: 'Actif',
    fVehicules: '12, 13',
    attachments,
    fRenewAvailable: true,
  }),
  permit({ id: first + 1, name: 'Vignette de visiteur', fStatut: 'Demandé', fprix: '0', attachments }),
  permit({ id: first + 2, name: 'Vignette du port', fStatut: "Liste d'attente", fVehicules: null }),
  permit({ id: first + 3, name: 'Vignette de commerçant', fStatut: 'Annulé', fprix: '1240.5' }),
  permit({
    id: first + 4,
    name: 'Vignette de résident, secteur A',
    fStatut: 'Expiré',
    fDateValidFrom: day(-800),
    fDateValidTo: day(-435),
  }),
];

const onCampus = {
  fLocalisationTxt: 'Université de Tessaloup',
  fDesc: '<p>Stationnements P3 à P6, à cinq minutes des pavillons.</p>',
  fSousGroupe: 1,
};

/** One permit to pay, one to renew. */
export const universityPermits = (first: number, vehicle: string): VendorPermit[] => [
  permit({
    ...onCampus,
    id: first,
    name: 'Zone JAUNE',
    fStatut: 'En attente de paiement',
    fprix: '520',
    fVehicules: vehicle,
  }),
  permit({
    ...onCampus,
    id: first + 1,
    name: 'Zone VERTE',
    fStatut: 'Actif',
    fprix: '380',
    fVehicules: vehicle,
    fRenewAvailable: true,
    fDateValidFrom: day(-355),
    fDateValidTo: day(10),
  }),
  permit({ ...onCampus, id: first + 2, name: 'Zone ROUGE – souterrain', fStatut: 'Demandé', fprix: '0' }),
];
