/*
 * Describes the accounts kept by the parking vendor and builds the starting ones. Each account
 * joins one list of vehicles with a parking record per organisation, and the whole is a map from
 * person id to account. The sample times are offsets from a single clock reading, so running,
 * ended and future parkings keep their relation to the moment of seeding.
 */
import { personId } from './people';

/** A vehicle as the parking vendor keeps it, under the citizen's id, for all organisations alike. */
export interface VendorVehicle {
  id: number;
  make: string;
  model: string;
  year: number;
  plate: string;
  favorite: 0 | 1;
  order: number;
  /**
   * Admits further fields, typed as unknown, so their type has to be checked before use.
   */
  [other: string]: unknown;
}

/** A parking that somebody paid for; times in milliseconds since the epoch. */
export interface Parking {
  id: number;
  zone: string;
  vehicules: string;
  from: number;
  to: number;
  paidAt: number;
  price: number;
}

/**
 * Unlike a parking, an entry holds its times as clock text such as 10:00 and its day as an ISO
 * string.
 */
interface HistoryEntry {
  zone: string;
  timeStart: string;
  timeEnd: string;
  price: number;
  prepaid: number;
  date: string;
}

/** What one organisation's street parking knows of a citizen. */
export interface ParkingAccount {
  prepaid: number;
  parkings: Parking[];
  history: HistoryEntry[];
  /** Awaits its payment by card. */
  checkout?: Checkout;
}

export interface Checkout {
  fVehicules: string;
  fNuvikIdentifiant: string;
  fLocalisationTxt: string;
  /** What the citizen's balance pays, as a negative number. */
  fMontant: number;
  fValue: number | string;
  fTimeValid: number;
  checkFreeParking: number;
  fQoraRealTime: number | string;
  fPrixReel: number;
  token?: string;
}

export interface VendorAccount {
  vehicles: VendorVehicle[];
  /** By the organisation's name. */
  parking: Record<string, ParkingAccount>;
}

/**
 * These helpers give milliseconds, to be added to or taken from an epoch time: hours(2) is
 * 7,200,000.
 */
const minutes = (count: number) => count * 60_000;
const hours = (count: number) => minutes(60 * count);
const days = (count: number) => hours(24 * count);

/**
 * The vehicle with order 0 becomes the favourite. The const assertions keep the literal types 0
 * and 1, which a plain number would not satisfy.
 */
const vehicle = (order: number, id: number, make: string, model: string, year: number, plate: string) => ({
  id,
  make,
  model,
  year,
  plate,
  favorite: order === 0 ? (1 as const) : (0 as const),
  order,
});

/**
 * Has a history in Tessaloup and a running parking in Orlac, begun 40 minutes ago with 80 left.
 * That parking writes the plate as H42KLM while the vehicle has H42 KLM, so comparing the two
 * strings directly finds no match.
 */
function camille(now: number): VendorAccount {
  const past = (zone: string, daysAgo: number, price: number, prepaid = 0): HistoryEntry => ({
    zone,
    timeStart: '10:00',
    timeEnd: '12:00',
    price,
    prepaid,
    date: new Date(now - days(daysAgo)).toISOString(),
  });
  return {
    vehicles: [
      vehicle(0, 12, 'Honda', 'Civic', 2019, 'H42 KLM'),
      vehicle(1, 13, 'toyota', 'RAV4', 2022, 'fgt981'),
      vehicle(2, 37, 'Mazda', 'CX-30', 2021, 'Z07PLR'),
    ],
    parking: {
      Lorimont: { prepaid: 12.5, parkings: [], history: [] },
      Tessaloup: {
        prepaid: 24.5,
        parkings: [],
        history: [past('112', 2, 4.5), past('Forfait', 30, 0, 50), past('108', 41, 3)],
      },
      Orlac: {
        prepaid: 3,
        parkings: [
          {
            id: 501,
            zone: 'Rue des Forges',
            vehicules: 'H42KLM',
            from: now - minutes(40),
            to: now + minutes(80),
            paidAt: now - minutes(40),
            price: 4,
          },
        ],
        history: [],
      },
    },
  };
}

/** Parks everywhere at once: a parking about to end, one bought ahead. */
function marc(now: number): VendorAccount {
  // The first parking lasts an hour and has four minutes left. The second was paid an hour ago but
  // starts in 20 hours, so the payment time can't stand for the start.
  return {
    vehicles: [vehicle(0, 41, 'Ford', 'F-150', 2017, 'FJK 220')],
    parking: {
      Lorimont: {
        prepaid: 0,
        parkings: [
          {
            id: 601,
            zone: 'Centre-ville ',
            vehicules: 'FJK220',
            from: now - minutes(56),
            to: now + minutes(4),
            paidAt: now - minutes(56),
            price: 3,
          },
          {
            id: 602,
            zone: 'Place du Marché',
            vehicules: 'FJK220',
            from: now + hours(20),
            to: now + hours(22),
            paidAt: now - hours(1),
            price: 6,
          },
        ],
        history: [],
      },
    },
  };
}

/**
 * Builds new objects on each call, so changes made to one map never reach another.
 */
export const seedVendor = () => {
  const now = Date.now();
  return new Map<string, VendorAccount>([
    [personId('camille.gagnon@example.com'), camille(now)],
    [personId('marc.tremblay@example.com'), marc(now)],
  ]);
};
