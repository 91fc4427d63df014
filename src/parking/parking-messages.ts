import type { Durations, RuleKind } from './vendor/vendor-records';

/** What the screens of a purchase tell the page. */
export enum ParkingMode {
  /** Back to the overview, whose data is read again. */
  Overview = 0,
  Pay = 1,
}

/** A part of a zone's day. */
export interface ZonePeriod {
  /** As "HH:MM". */
  start: string;
  end: string;
  description: `${RuleKind}` | (string & {});
  /** By the hour. */
  price: number;
  isCurrent: boolean;
  /** In hours; 0 means without limit. */
  maxTime: number;
}

/** What is to be paid: a new parking, or more time for a running one. */
export interface ParkingPaymentInfo {
  mode: ParkingMode.Pay;
  zone: string;
  plaque: string;
  /** For 15 minutes, taxes included. */
  prix: number;
  gratuitPourCitoyen?: number;
  gratuitUneHeure?: number;
  infoGratuit?: string[];
  tessaSchedule?: Durations;
  zoneInfo?: ZonePeriod[];
  /** Where the running parking ends, and the new time begins. */
  endTime?: number;
}

export type ParkingMessage = ParkingPaymentInfo | { mode: ParkingMode.Overview };
