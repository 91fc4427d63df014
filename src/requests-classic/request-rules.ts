import {
  type ClassicRequest,
  type PostalAddress,
  ProfileField,
  RequestStatus,
  type UserProfile,
} from '@models';
import { streetOf } from '@shared/forms/format-address';

export interface Place {
  lat: number;
  lng: number;
}

/** A request as the lists show it. */
export interface ClassicRequestRow {
  id: string;
  requestNum: string;
  subject: string;
  status: RequestStatus;
}

/** Which requests a list shows: those of one status, or all. */
export type RequestStatusFilter =
  'DRAFT' | 'WAITING' | 'CANCELED' | 'SENDING' | 'FAILED_TO_SEND' | 'SENT' | 'ALL' | 'RECEIVED';

export const idOf = ({ _id, id }: ClassicRequest): string => _id || id || '';

export const toRow = (request: ClassicRequest): ClassicRequestRow => ({
  id: idOf(request),
  requestNum: request.requestNum,
  subject: request.subject.name,
  status: request.status,
});

/** A place on the map; zero stands for an unknown coordinate. */
export const placeOf = (address: PostalAddress | null | undefined): Place | undefined =>
  address?.latitude && address.longitude ? { lat: address.latitude, lng: address.longitude } : undefined;

/** The address tells the place best; a request without one may still have been located. */
export const placeOfRequest = ({ address, localisation }: ClassicRequest): Place | undefined => {
  const [longitude, latitude] = localisation?.coordinates ?? [];
  return placeOf({
    latitude: address?.latitude || latitude,
    longitude: address?.longitude || longitude,
  });
};

/** One line, as in "#4, 123 Main Street, Springfield, QC, H0H 0H0". */
export const describeAddress = (address: PostalAddress | undefined): string => {
  if (!address) return '';
  const { unit, number, city, province, postCode } = address;
  const closed = (part: string | undefined) => part && `${part},`;
  return [
    closed(unit && `#${unit}`),
    number,
    closed(streetOf(address)),
    closed(city),
    closed(province),
    postCode,
  ]
    .filter(Boolean)
    .join(' ')
    .replace(/,$/, '');
};

const green = '#66c40b';
const red = '#f03a47';

const looks: Partial<Record<RequestStatus, { color: string; icon?: string }>> = {
  [RequestStatus.WAITING]: { color: '#f6a513', icon: 'icon-timer' },
  [RequestStatus.FAILED_TO_SEND]: { color: red, icon: 'icon-alert' },
  [RequestStatus.SENT]: { color: green, icon: 'icon-send-email-2' },
  [RequestStatus.RECEIVED]: { color: green, icon: 'icon-email-action-receive' },
  [RequestStatus.PROCESSING]: { color: green, icon: 'icon-hammer-1' },
  [RequestStatus.COMPLETED]: { color: green, icon: 'icon-check' },
  [RequestStatus.CANCELED]: { color: red, icon: 'icon-close' },
  [RequestStatus.CLOSED]: { color: 'black', icon: 'icon-check' },
  [RequestStatus.UNKNOWN]: { color: 'black', icon: 'icon-question' },
};

export const lookOf = (status: RequestStatus): { color: string; icon?: string } =>
  looks[status] ?? { color: 'black' };

/** What a town asks of a citizen, in the order in which it is listed, and the setting that hides each. */
const profileFields = [
  ['birthDate', ProfileField.BIRTHDATE],
  ['firstName', ProfileField.FIRSTNAME],
  ['lastName', ProfileField.LASTNAME],
  ['email', ProfileField.EMAIL],
  ['sex', ProfileField.SEX],
] as const;

type MissingField = (typeof profileFields)[number][0] | 'address';

/** What the profile lacks of the fields that the town shows. */
export const findMissingFields = (
  profile: UserProfile,
  hiddenFields: readonly ProfileField[],
): MissingField[] => [
  ...profileFields.flatMap(([name, field]) => (profile[name] || hiddenFields.includes(field) ? [] : [name])),
  ...(profile.addresses.length ? [] : (['address'] as const)),
];

const necessary: readonly MissingField[] = ['birthDate', 'sex', 'address'];

export const mayFileRequest = (missing: readonly MissingField[]): boolean =>
  !missing.some((field) => necessary.includes(field));

/** In the order of the alphabet, whatever blanks stand around the names. */
export const sortByName = <Named extends { name: string }>(entries: readonly Named[]): Named[] =>
  [...entries].sort((one, other) => one.name.trim().localeCompare(other.name.trim()));

const pictureExtensions = /^(jpe?g|png|gif)$/;

export const isPicture = ({ name, type }: File): boolean =>
  /^image\/(jpe?g|png|gif)$/.test(type) && pictureExtensions.test(name.toLowerCase().split('.').at(-1) ?? '');
