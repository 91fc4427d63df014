import type { ValidatorFn } from '@angular/forms';
import type { CreditCard } from '@models';

/** A card is good through the last day of its expiry month, which counts from 1. */
export const hasExpired = (year: number, month: number, now = new Date()): boolean =>
  now >= new Date(year, month);

export const isExpiredCard = ({ expirationYear, expirationMonth }: CreditCard): boolean =>
  hasExpired(Number(expirationYear), Number(expirationMonth));

/** Checks "mm/yy" once there is a text; a year from 69 on lies in the last century. */
export const validateExpDate: ValidatorFn = ({ value }) => {
  if (!value) return null;
  const [, month, year] = (/^(0[1-9]|1[0-2])\/(\d\d)$/.exec(value) ?? []).map(Number);
  const isValid = month !== undefined && !hasExpired(year + (year < 69 ? 2000 : 1900), month);
  return isValid ? null : { invalidExpDate: true };
};
