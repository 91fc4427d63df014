import type { ValidatorFn } from '@angular/forms';
import {
  CardType,
  type FamilyLink,
  FamilyLinkType,
  type OrganisationConfiguration,
  type ProfileAnswer,
} from '@models';
import { fromStoredDay } from '@shared/forms/date/birth-date';

type LinkState = 'approved' | 'awaitsCitizen' | 'awaitsTown' | 'invited';

/** How far a link has come; undefined for one that was removed. */
export const stateOf = ({
  deleted,
  familyApproved,
  cityApproved,
  isSource,
}: Pick<FamilyLink, 'deleted' | 'familyApproved' | 'cityApproved' | 'isSource'>): LinkState | undefined => {
  if (deleted) return undefined;
  if (familyApproved) return cityApproved ? 'approved' : 'awaitsTown';
  return isSource ? 'invited' : 'awaitsCitizen';
};

const oppositeLinks: Partial<Record<string, FamilyLinkType>> = {
  CHILD: FamilyLinkType.PARENT,
  PARENT: FamilyLinkType.CHILD,
  OTHER: FamilyLinkType.OTHER,
  SPOUSE: FamilyLinkType.SPOUSE,
};

/** What the citizen is to the member. */
export const oppositeOf = (link: string): FamilyLinkType | undefined => oppositeLinks[link.toUpperCase()];

/** Whoever manages an own account is left alone, once old enough. */
export const isEditable = (
  { birthDate, email }: Pick<ProfileAnswer, 'birthDate' | 'email'>,
  town?: string,
) => {
  if (!email) return true;
  if (!birthDate) return false;
  const comesOfAge = fromStoredDay(birthDate);
  comesOfAge.setFullYear(comesOfAge.getFullYear() + (town === 'Lorimont' ? 18 : 14));
  return new Date() < comesOfAge;
};

const mainCards: readonly CardType[] = [CardType.NUVIK, CardType.LEGACY, CardType.CITIZEN];

/** A new member gets a card along with the link, except in the town that asks for it separately. */
export const countProofsOfNewMember = ({ name, family, support }: OrganisationConfiguration): number => {
  const forLink = family?.proofOfIdentityCount ?? 0;
  if (name?.toUpperCase().includes('LORIMONT')) return forLink;
  const card = support?.cards?.find(({ type }) => mainCards.includes(type));
  return forLink + (card?.proofOfIdentityCount ?? 0);
};

export const arrayLengthValidator =
  (min: number, max: number): ValidatorFn =>
  ({ value }) => {
    const actualLength: number = value?.length ?? 0;
    return actualLength < min || actualLength > max
      ? { arrayLength: { requiredLength: `[${min}-${max}]`, actualLength } }
      : null;
  };

/** For an e-mail address or card number of somebody else. */
export const notOwn =
  (error: string, own: () => readonly (string | undefined)[]): ValidatorFn =>
  ({ value }) =>
    value && own().includes(value) ? { [error]: true } : null;
