import type { CivicAddress, PostalAddress } from '@models';

const join = (parts: (string | undefined)[], separator: string): string =>
  parts.filter(Boolean).join(separator);

/** The two address searches name the street differently. */
export const streetOf = ({ street, streetName }: Pick<CivicAddress, 'street' | 'streetName'>) =>
  street || streetName;

/** One line, in which absent parts leave no gap: "#4 12 rue Principale, Lorimont, QC, J0L 1M0". */
export const formatAddress = (address: PostalAddress, unitPrefix = '#'): string => {
  const { unit, number, city, province, postCode } = address;
  return join(
    [join([unit && unitPrefix + unit, number, streetOf(address)], ' '), city, province, postCode],
    ', ',
  );
};

/** The same without unit and commas, as one types it into a search. */
export const concatAddress = (address: CivicAddress | null | undefined): string =>
  address
    ? join([address.number, streetOf(address), address.city, address.province, address.postCode], ' ')
    : '';

/** Cities match by their letters alone, accents included; without a name there is nothing to match. */
export const isSameCity = (one: string | undefined, other: string | undefined): boolean =>
  !!one && !!other && one.toLowerCase() === other.toLowerCase();
