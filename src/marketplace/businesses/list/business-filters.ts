import type { ShopSearch } from '@core/services/market/tovanta-business.service';

export type FilterKind = 'categories' | 'sort' | 'distance';

export interface BusinessFilterState extends Record<FilterKind, readonly string[]> {
  favorite: boolean;
}

/** A sort order or a distance that is not chosen is the first of its options. */
export const noFilters: BusinessFilterState = { favorite: false, categories: [], sort: [], distance: [] };

interface FilterOption {
  value: string;
  /** A text's key, or the text itself for a category. */
  label: string;
}

export const sortOptions: FilterOption[] = [
  { value: 'distance', label: 'pages.business-list.filter.distance' },
  { value: 'name', label: 'pages.business-list.filter.name' },
  { value: 'likes', label: 'pages.business-list.filter.likes' },
];

/** In kilometres; 0 is any distance. */
export const distanceOptions: FilterOption[] = [
  { value: '0', label: 'pages.business-list.filter.allDistances' },
  { value: '1', label: 'pages.business-list.filter.1kmOrLess' },
  { value: '2', label: 'pages.business-list.filter.2kmOrLess' },
  { value: '5', label: 'pages.business-list.filter.5kmOrLess' },
  { value: '10', label: 'pages.business-list.filter.10kmOrLess' },
  { value: '25', label: 'pages.business-list.filter.25kmOrLess' },
];

/** FOOD_AND_DRINK reads "Food and drink". */
export const toCategoryOption = (code: string): FilterOption => {
  const words = code.replaceAll('_', ' ').toLocaleLowerCase();
  return { value: code, label: words.charAt(0).toLocaleUpperCase() + words.slice(1) };
};

const chosenOption = (options: FilterOption[], [chosen]: readonly string[]): FilterOption =>
  options.find(({ value }) => value === chosen) ?? options[0];

/** What a chip reads, and whether its filter changes the list. */
export const describeChip = (
  kind: FilterKind,
  filters: BusinessFilterState,
): { label: string; isChosen: boolean } => {
  if (kind === 'categories') {
    const { length } = filters.categories;
    return {
      label: length ? `Categories (${length})` : 'pages.business-list.filter.category',
      isChosen: length > 0,
    };
  }
  const options = kind === 'sort' ? sortOptions : distanceOptions;
  const option = chosenOption(options, filters[kind]);
  const isChosen = option !== options[0];
  return {
    label: kind === 'sort' && !isChosen ? 'pages.business-list.filter.sort' : option.label,
    isChosen,
  };
};

export const toShopSearch = ({ categories, sort, distance }: BusinessFilterState): ShopSearch => ({
  categories: [...categories],
  distance: Number(chosenOption(distanceOptions, distance).value),
  sort: chosenOption(sortOptions, sort).value as ShopSearch['sort'],
});
