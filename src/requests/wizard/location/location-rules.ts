import {
  GeoJsonGeometryType,
  type OrganisationAddress,
  type PostalAddress,
  type RequestAddress,
  type RequestLocation,
} from '@models';
import type { PositionAnswer } from '../../requests.service';

/** A choice of the location step, kept as it is when the citizen moves on and comes back. */
export interface RequestLocationOption {
  id: 'home' | 'actual' | 'manual' | 'none';
  /** The address as the citizen reads it. */
  address?: string;
  latitude?: number | null;
  longitude?: number | null;
  /** Its parts, where they are known. */
  originalAddressData?: Partial<RequestAddress>;
}

/** Any source of an address: the profile, the search, the position lookup. */
export type AddressData = PostalAddress & { direction?: string; typeStreet?: string };

/** Where a map opens that knows no better. */
export const defaultLocation = { lat: 45.5017, lng: -73.5673 };

/** One line as people write it: "3- 120 Elm Street Riverside QC A1A 1A1". */
export const formatAddress = (address: AddressData | undefined): string => {
  if (!address) return '';
  const { unit, number, direction, streetName, street, typeStreet, city, province, postCode } = address;
  return [unit && `${unit}-`, number, direction, streetName || street, typeStreet, city, province, postCode]
    .map((part) => String(part ?? '').trim())
    .filter(Boolean)
    .join(' ')
    .replaceAll(' ,', ',')
    .replace(/ {2,}/g, ' ')
    .replace(/,(?=\S)/g, ', ');
};

/** One line with commas, out of whatever the position lookup answers. */
export const parseAddress = (answer: PositionAnswer | undefined): Partial<RequestAddress> | undefined => {
  if (typeof answer === 'string') return answer.trim() ? { formattedAddress: answer } : undefined;
  const address: AddressData | null | undefined = Array.isArray(answer) ? answer[0] : answer;
  if (!address) return undefined;
  const { number, street, streetName, city, province, postCode } = address;
  const formattedAddress = [
    `${number ?? ''} ${street || streetName || ''}`,
    city ?? '',
    `${province ?? ''} ${postCode ?? ''}`,
  ]
    .join(', ')
    .replaceAll(' ,', '')
    .replace(/, $/, '')
    .replace(/ {2,}/g, ' ')
    .trim();
  return { ...address, formattedAddress };
};

/** The record of an address that was picked in the search, which knows Canada only. */
export const describePicked = (address: AddressData): Partial<RequestAddress> => ({
  ...address,
  street: address.street || address.streetName,
  formattedAddress: formatAddress(address),
  country: 'Canada',
});

const completeAddress = (
  source: Partial<RequestAddress>,
  organisation: OrganisationAddress | undefined,
): RequestAddress => ({
  formattedAddress: source.formattedAddress ?? '',
  street: source.street || '',
  streetName: source.streetName || source.street || '',
  number: String(source.number || ''),
  postCode: String(source.postCode || ''),
  typeStreet: String(source.typeStreet || ''),
  direction: String(source.direction || ''),
  unit: String(source.unit || ''),
  city: source.city || organisation?.city || '',
  province: source.province || organisation?.province || '',
  country: source.country || 'Canada',
});

const types = { home: 'home', manual: 'address', actual: 'coordinates' } as const;

/** The record to send; nothing when the choice has no place of its own. */
export const prepareLocation = (
  { id, address, latitude, longitude, originalAddressData }: RequestLocationOption,
  organisation: OrganisationAddress | undefined,
): RequestLocation | undefined => {
  if (id === 'none' || latitude == null || longitude == null) return undefined;
  const isDefault = latitude === defaultLocation.lat && longitude === defaultLocation.lng;
  if (isDefault && id !== 'home') return undefined;
  const source = originalAddressData ??
    parseAddress(address) ?? { formattedAddress: `${latitude.toFixed(5)}, ${longitude.toFixed(5)}` };
  return {
    type: types[id],
    geometry: { type: GeoJsonGeometryType.Point, coordinates: [longitude, latitude] },
    address: completeAddress(source, organisation),
  };
};
