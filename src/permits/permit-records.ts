import type { Vehicle } from '@features/parking';

/** The organisation whose permits are sold by period, to students and employees. */
export const university = 'Université de Tessaloup';

export enum PermitStatus {
  Requested = 'Demandé',
  Active = 'Actif',
  Cancelled = 'Annulé',
  Expired = 'Expiré',
  WaitingList = "Liste d'attente",
  AwaitingPayment = 'En attente de paiement',
}

/** Sent to the vendor as written, in both languages. */
export enum PermitPaymentOption {
  CreditCard = 'Carte de crédit',
  Counter = 'Payer au comptoir',
  Payroll = 'Prélèvement sur le salaire',
  /** Nothing to pay: the order joins the waiting list. */
  WaitingList = 'attente',
}

export interface PermitPaymentChoice {
  pay: true;
  comment: string;
  paymentOption: PermitPaymentOption;
}

/** A permit that is paid on its own, apart from the basket. */
export interface SinglePermit {
  price: number;
  sousGroup?: number | null;
  periode?: string;
}

/** A permit of the citizen, as the vendor sends it. */
export interface Permit {
  id: number | string;
  name: string;
  fDateRequested: string;
  fLocalisationTxt: string;
  fStatut: string;
  fprix: string | null;
  fVehicules: string | null;
  attachments?: string[] | null;
  fDateValidFrom: string;
  fDateValidTo: string;
  fDesc: string;
  fSousGroupe?: number | null;
  fPeriode?: string;
  fRenewAvailable?: boolean | null;
  fAlreadyRenewed?: boolean | null;
}

/** The entry under the key "-1" tells whether the university has checked the citizen's account. */
export type PermitsAnswer = Record<string, Permit | { qoraCheck: number }>;

/** A permit as the pages show it. */
export interface PermitEntry {
  id: number | string;
  title: string;
  requested: string;
  city: string;
  status: string;
  price: string | null;
  vehicle: Vehicle[];
  attachments: string[];
  validFrom: string;
  validTo: string;
  desc: string;
  sousGroupe?: number | null;
  periode?: string;
  renewAvailable: boolean;
  alreadyRenewed: boolean;
}

export interface PermitRenewalInfo {
  validFrom: string;
  validTo: string;
  price: number | string;
}

/** A document that an offer asks for; the note fills its upload field until a file is chosen. */
export interface RequiredDocument {
  desc: string;
  note: string;
}

/** A permit for sale. */
export interface NewPermitOffer {
  name: string;
  category: string;
  fPrix: number;
  PromoID: number | string;
  htmlDesc: string;
  availableQty: number;
  QteReservedStaff: number;
  /** 1 when the citizen may renew this permit. */
  Eligible: number;
  /** Only a whole year can be had. */
  canReserve?: boolean;
  maxQtyRenew: number;
  DateSalesStart: string;
  DateSalesEnd: string;
  DateRenewStart: string;
  DateRenewEnd: string;
  forms: RequiredDocument[] | null;
  /** Of the university: the periods on sale. */
  options: string[];
  validDates?: ValidDates;
  /** Prices by period. */
  fPrixQora?: Record<string, number | string>;
  toc: string;
}

export interface ValidDates {
  trimesterStartDate: string;
  trimesterEndDate: string;
  dateStart: string;
  dateEnd: string;
}

export interface NewPermitGroup {
  category: string;
  item: NewPermitOffer[];
}

/** A line of the basket, as the vendor sends it. */
export interface BasketLine {
  id: number | string;
  titre: string;
  fPrice: number;
  fVehicules: string;
  fPromotionID: number | string;
  fOgPrice?: number;
  discountHappening?: number;
  fSousGroupe1ID?: number | null;
  fPanierWebGuid: string;
}

export interface BasketItem {
  id: number | string;
  name: string;
  /** Taxes included; 0 for a place on the waiting list. */
  price: number;
  /** Names the vehicles: ids, or a text with bars. */
  plate: string;
  PromoID: number | string;
  /** Before the discount. */
  ogPrice: number;
  sousGroup?: number | null;
  periode: string;
}

export interface BasketAddRequest {
  name: string;
  price: number;
  plate: string;
  PromoID: number | string;
  files: File[] | null;
  options: string | string[];
}
