/*
 * Checks card details and turns them into a tokenised card record, a single error or silence. The
 * brand table drives the check: the brand found from the leading digits decides which number
 * lengths and which verification code length are allowed. Only details that pass are looked up
 * among the special numbers, which can replace the success with a failure, silence or a card whose
 * later charge goes wrong.
 */
import { newId } from '../values/ids';

/** What the payment vault keeps of a card: never its whole number. */
export interface VaultCard {
  token: string;
  cardType: string;
  lastDigits: string;
  fullName: string;
  month: number;
  year: number;
  /** How a charge on the card ends. */
  charge: 'accepted' | 'declined' | 'addressMismatch';
}

/**
 * Order matters because the first match wins. 5019 also fits the maestro pattern through 50, and
 * 6011 fits it through 6, so dankort and discover have to come before maestro.
 */
const brands: { cardType: string; pattern: RegExp; lengths: number[]; cvv: number }[] = [
  { cardType: 'visa', pattern: /^4/, lengths: [16], cvv: 3 },
  { cardType: 'dankort', pattern: /^5019/, lengths: [16], cvv: 3 },
  { cardType: 'master', pattern: /^(5[1-5]|2[2-7])/, lengths: [16], cvv: 3 },
  { cardType: 'american_express', pattern: /^3[47]/, lengths: [15], cvv: 4 },
  { cardType: 'diners_club', pattern: /^3(0|6|8)/, lengths: [14], cvv: 3 },
  { cardType: 'jcb', pattern: /^35/, lengths: [16], cvv: 3 },
  { cardType: 'discover', pattern: /^6(011|5)/, lengths: [16], cvv: 3 },
  { cardType: 'maestro', pattern: /^(6|50|5[6-8])/, lengths: [16, 18, 19], cvv: 3 },
];

const brandOf = (number: string) => brands.find(({ pattern }) => pattern.test(number));

/** Good numbers whose payments take another course. */
const courses: Record<
  string,
  { failure?: { key: string; message: string }; charge?: VaultCard['charge']; silent?: boolean }
> = {
  '4000000000000002': { charge: 'declined' },
  '4000000000000010': { charge: 'addressMismatch' },
  '4000000000000028': { failure: { key: 'errors.invalid', message: 'The card could not be validated' } },
  '4000000000000036': { failure: { key: 'errors.blank', message: "First name can't be blank" } },
  '4000000000000044': {
    failure: { key: 'errors.account_inactive', message: 'The vault is closed for maintenance' },
  },
  '4000000000000051': { silent: true },
};

export interface CardDetails {
  number: string;
  cvv: string;
  full_name: string;
  month: string;
  year: string;
}

/**
 * The Luhn sum: counted from the right, every second digit is doubled, less 9 when the double has
 * two digits, so 7 adds 5. For 4000000000000002 the sum is 2 + 8 = 10, which passes.
 */
const passesChecksum = (number: string) =>
  [...number]
    .reverse()
    .map(Number)
    .reduce((sum, digit, index) => sum + (index % 2 === 0 ? digit : digit * 2 - (digit > 4 ? 9 : 0)), 0) %
    10 ===
  0;

/**
 * An unknown brand gives no card type and an invalid number, while the verification code is then
 * measured against three digits.
 */
export function checkCard({ number, cvv }: Pick<CardDetails, 'number' | 'cvv'>) {
  const brand = brandOf(number);
  return {
    cardType: brand?.cardType,
    validNumber: brand !== undefined && brand.lengths.includes(number.length) && passesChecksum(number),
    validCvv: /^\d+$/.test(cvv) && cvv.length === (brand?.cvv ?? 3),
  };
}

type Outcome =
  { card: VaultCard } | { errors: { attribute: string; key: string; message: string }[] } | 'silence';

/**
 * Stops at the first problem, in the order name, number, verification code, so the result carries
 * one error at most.
 */
export function tokenize(details: CardDetails): Outcome {
  const error = (attribute: string, key: string, message: string): Outcome => ({
    errors: [{ attribute, key, message }],
  });
  const { number, full_name, month, year } = details;
  if (!full_name) return error('full_name', 'errors.blank', "Full name can't be blank");
  const { cardType, validNumber, validCvv } = checkCard(details);
  if (!cardType || !validNumber) return error('number', 'errors.invalid', 'Number is invalid');
  if (!validCvv) return error('verification_value', 'errors.invalid', 'Verification value is invalid');
  // A number without an entry takes the defaults and ends as an accepted card.
  const { failure, charge = 'accepted', silent } = courses[number] ?? {};
  if (silent) return 'silence';
  if (failure) return error('number', failure.key, failure.message);
  const card: VaultCard = {
    token: newId(),
    cardType,
    lastDigits: number.slice(-4),
    fullName: full_name,
    month: Number(month),
    year: Number(year),
    charge,
  };
  return { card };
}
