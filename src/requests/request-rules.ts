import {
  type CitizenRequest,
  type RequestCategoryRecord,
  type RequestState,
  RequestStateId,
  type RequestSubcategory,
} from '@models';

/** A category in which nothing is missing. */
export interface RequestCategory extends RequestCategoryRecord {
  _id: string;
  name: string;
  description: string;
  icon: string;
  color: string;
  subCategories: RequestSubcategory[];
  slaInDays: number | null;
}

export const normaliseCategory = (record: RequestCategoryRecord): RequestCategory => ({
  ...record,
  _id: record._id || '',
  name: record.name || '',
  description: record.description || '',
  icon: record.icon || 'icon-map-marker',
  organisation: record.organisation || 'City',
  color: record.color || '#000000',
  order: record.order || 0,
  subCategories: (Array.isArray(record.subCategories) ? record.subCategories : []).map((subcategory) => ({
    _id: subcategory._id || '',
    name: subcategory.name || '',
    slaInDays: subcategory.slaInDays || null,
  })),
  slaInDays: record.slaInDays || null,
});

/** Organisations name states of their own; each stands for one that the platform knows. */
export const baseStateOf = (state: RequestState | undefined): RequestStateId | undefined => {
  const id = state && (state.type ?? state._id);
  return Object.values(RequestStateId).find((known) => known === id);
};

/** Days until a request should be completed: the subcategory's, else the category's. */
export const getSlaInDays = (
  category: Pick<RequestCategoryRecord, 'slaInDays'> | null | undefined,
  subcategory: Partial<RequestSubcategory> | null | undefined,
): number | null => subcategory?.slaInDays ?? category?.slaInDays ?? null;

export type RequestsTab = 'public' | 'my';

export interface RequestFilter {
  tab: RequestsTab;
  userId: string;
  searchTerm: string;
  categories: readonly string[];
  statuses: readonly string[];
}

const isChosen = (chosen: readonly string[], id: string | undefined): boolean =>
  !chosen.length || (id !== undefined && chosen.includes(id));

/** What a tab lists; category and state filters belong to the public one. */
export const filterRequests = (
  requests: readonly CitizenRequest[],
  { tab, userId, searchTerm, categories, statuses }: RequestFilter,
): CitizenRequest[] => {
  const searched = searchTerm.toLowerCase();
  return requests.filter(
    ({ isPrivate, user, subject, description, category, state }) =>
      (tab === 'public' ? !isPrivate : user === userId) &&
      (!searched || [subject, description].some((text) => text?.toLowerCase().includes(searched))) &&
      (tab === 'my' || (isChosen(categories, category?._id) && isChosen(statuses, state?._id))),
  );
};

/** Why a list is empty. */
export const emptyListKey = ({ tab, searchTerm, categories, statuses }: RequestFilter): string => {
  if (searchTerm || categories.length || statuses.length) return 'user-requests.mobile-list.no-results';
  return tab === 'my'
    ? 'user-requests.mobile-list.no-my-requests'
    : 'user-requests.mobile-list.no-public-requests';
};

/** Where a request goes on the map, if it can be told. */
export const positionOf = ({ location }: CitizenRequest): { lat: number; lng: number } | undefined => {
  const coordinates = location?.geometry?.coordinates;
  if (coordinates?.length !== 2 || !coordinates.every(Number.isFinite)) return undefined;
  const [lng, lat] = coordinates;
  return { lat, lng };
};

const channelsOf = (colour: string): number[] | undefined =>
  /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i
    .exec(colour)
    ?.slice(1)
    .map((channel) => parseInt(channel, 16));

/** The colour, four fifths of the way to white. */
export const getMarkerBackgroundColor = (colour: string | null | undefined): string => {
  if (!colour) return '#f5f5f5';
  const channels = channelsOf(colour);
  if (!channels) return `color-mix(in srgb, ${colour} 20%, white)`;
  const light = channels.map((channel) => Math.round(channel + 0.8 * (255 - channel)));
  return `#${light.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
};

export const getChipBackgroundColor = (colour: string, opacity = 0.15): string => {
  const channels = channelsOf(colour === 'red' ? '#ff3b30' : colour);
  return channels
    ? `rgba(${channels.join(', ')}, ${opacity})`
    : `color-mix(in srgb, ${colour} ${100 * opacity}%, transparent)`;
};

/**
 * One line with the street first. An address without a street is told in the words it was found by, where it has
 * them.
 */
export const getFormattedAddress = ({ location }: CitizenRequest): string => {
  const { number, streetName, street, city, province, postCode, formattedAddress } = location?.address ?? {};
  if (formattedAddress && !streetName && !street) return formattedAddress;
  return [number, streetName || street, city, province, postCode]
    .filter(Boolean)
    .join(', ')
    .replace(/^, |, $/g, '')
    .replace(/,(?=\S)/g, ', ');
};
