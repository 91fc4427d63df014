/**
 * Names the Google Places operations, address component types and answer statuses by the strings
 * the service itself uses.
 */
export enum GooglePlaceAction {
  AUTOCOMPLETE = 'autocomplete',
  DETAILS = 'details',
}

export enum GooglePlaceInfoType {
  STREETNUMBER = 'street_number',
  STREET = 'route',
  CITY = 'locality',
  PROVINCE = 'administrative_area_level_1',
  COUNTRY = 'country',
  POSTALCODE = 'postal_code',
}

export enum GooglePlaceStatus {
  OK = 'OK',
  ZERO_RESULTS = 'ZERO_RESULTS',
}
