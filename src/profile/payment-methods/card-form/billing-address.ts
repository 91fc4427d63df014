/*
 * Picks one address from a user's cards or profile and flattens it into texts, with an empty text
 * for what is missing.
 */
import { CardType, type PostalAddress, type UserCard, type UserProfile } from '@models';
import { streetOf } from '@shared/forms/format-address';

const residentCards = [CardType.NUVIK, CardType.CITIZEN, CardType.LEGACY];

const quebec = ['québec', 'quebec', 'qc'];

/** The holder's address as the vault takes it: that of the citizen card, else the profile's. */
export const billingAddress = (cards: UserCard[], profile: UserProfile): Record<string, string> => {
  // The search ends at the first resident card, even one without an address. A later resident card
  // is not tried; the profile's first address steps in, or none if that list is empty.
  const cardAddress = cards.find(({ cardType }) => residentCards.includes(cardType))?.address;
  const address: PostalAddress | undefined =
    cardAddress && typeof cardAddress === 'object' ? cardAddress : profile.addresses[0];
  const { number, unit, city, province, postCode } = address ?? {};
  const street = address && streetOf(address);
  return {
    address1: number && street ? `${number} ${street}` : '',
    address2: String(unit ?? ''),
    city: city ?? '',
    state: province && quebec.includes(province.toLowerCase()) ? 'QC' : (province ?? ''),
    zip: postCode ?? '',
    country: 'CA',
  };
};
