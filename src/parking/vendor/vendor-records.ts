/** The vendor's records, with its names. */

export interface Vehicle {
  /** Absent until the vendor has stored the vehicle. */
  id?: number;
  make: string;
  model: string;
  year: number;
  plate: string;
  favorite: number;
  order: number;
}

export enum RuleKind {
  Allowed = 'Autorisé',
  Forbidden = 'Interdit',
  Paid = 'Payant',
  Free = 'Gratuit',
}

interface ZoneNote {
  id: number;
  fDesc: `${RuleKind}` | (string & {});
  fNotes: string;
  /** Seven values, Sunday first. */
  days: number[];
  time: string[];
}

export interface ParkingZone {
  /** The zone's position in the list. */
  id: number;
  /** Its name, which may end in a blank. */
  fDesc: string;
  /** For 15 minutes, taxes included. */
  fPrix: number;
  fNotes?: ZoneNote[];
  fGratuitPourCitoyen: number;
  fGratuitUneHeure: number;
  fUrl: string;
}

/** Labels by a number of 15-minute units. */
export type Durations = Record<string, string>;

export interface ZoneInfo {
  /** The zone has no schedule, and the answer nothing else. */
  message?: string;
  current?: { id: number; price?: number; description: string; futureBuy?: number };
  schedule?: {
    id: number;
    timeStart: string;
    timeEnd: string;
    description: string;
    price: number;
    maxTime: number;
  }[];
  paidTime?: Durations;
  nextPaytime?: { timeStart: string; price: number };
  futureTimePeriod?: Durations;
}

export interface FreeNow {
  free: true;
  notes: string;
  /** HTML. */
  message: string;
}

export interface ActiveParking {
  /** Like the next two, absent until the vendor lists the parking. */
  id?: number;
  fDateTimePayment?: string;
  HoroActivated?: boolean;
  zone: string;
  vehicules: string;
  /** Milliseconds since the epoch; later than now for a parking bought ahead. */
  fDateValidFrom: number;
  fDateValidTo: string;
}

export interface ParkingHistoryEntry {
  zone: string;
  timeStart: string;
  timeEnd: string;
  price: number;
  prepaid: number;
  date: string;
}

export interface ParkingUser {
  prepaid: number;
  activeParking: ActiveParking[];
  history: ParkingHistoryEntry[];
}

export interface PromoInfo {
  promoIsHappening: boolean;
  /** As a fraction. */
  promoPercentage?: number;
}

export interface ParkingCheckout {
  fCategory: 'hourly';
  fVehicules: string;
  fPrixReel: number;
  fPrixProrata: number;
  fNuvikIdentifiant: string;
  fLocalisationTxt: string;
  /** 1 for a resident's free day, 2 when the free first hour was taken off. */
  checkFreeParking: 0 | 1 | 2;
  /** The change to the prepaid balance. */
  fMontant: number;
  fValue: number;
  fTimeValid: number;
  fPromoCode: string | null;
  fQoraRealTime: number;
}
