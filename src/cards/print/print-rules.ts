/*
 * Chooses what goes on a printed card and in what size, without drawing anything. The print
 * service passes in the card's raw values and places the results itself.
 */
import type { CardSubscription, PostalAddress } from '@models';
import { streetOf } from '@shared/forms/format-address';
import { isPast } from '../card-rules';

const mostSubscriptions = 5;

/** The current subscriptions that the back has room for, those that end first on top. */
export const getSubscriptionsOrderedList = (subscriptions: readonly CardSubscription[], now = Date.now()) =>
  subscriptions
    .filter(({ endDate }) => !!endDate && !isPast(endDate, now))
    .sort((one, other) => Date.parse(one.endDate ?? '') - Date.parse(other.endDate ?? ''))
    .slice(0, mostSubscriptions);

/** Long names take smaller letters. */
export const nameSize = (firstName: string, lastName: string, usual = 12): number => {
  // The longer of the two names decides, so both parts share one size. The limits run from high to
  // low and find takes the first one exceeded: 22 letters skip 25, pass 20 and give 8.5, while
  // exactly 10 letters keep the usual size.
  const length = Math.max(firstName.length, lastName.length);
  const [, size] = [
    [25, 6],
    [20, 8.5],
    [15, 10],
    [10, 11],
  ].find(([limit]) => length > limit) ?? [0, usual];
  return size;
};

/**
 * Missing parts leave no stray commas. Unit 4 and number 120 give "4-120, " and then the street.
 */
export const addressLines = (address: PostalAddress = {}) => {
  const { unit, number, city, province, postCode } = address;
  const join = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(', ');
  return {
    street: (unit ? `${unit}-` : '') + join(number, streetOf(address)),
    town: join(city, province),
    postCode: postCode ?? '',
  };
};
