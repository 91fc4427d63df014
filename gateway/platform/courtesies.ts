import { keepState } from './state';

/** What a platform may do beyond its duty. The program must be safe without it, so tests ask for it. */
export interface Courtesies {
  /** Answers a payment, booking or order that was sent again with the first one, and does not carry it out twice. */
  knowsRepeats: boolean;
  /** How many milliseconds pass until receipts and histories show a purchase. */
  historyLag: number;
}

export const courtesies = keepState((): Courtesies => ({ knowsRepeats: false, historyLag: 0 }));

/** Whether histories show by now what was bought at that time. */
export const isListed = (boughtAt: number): boolean => Date.now() - boughtAt >= courtesies.historyLag;
