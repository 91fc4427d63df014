export interface PostalAddress {
  unit?: string;
  number?: string;
  streetName?: string;
  street?: string;
  city?: string;
  province?: string;
  postCode?: string;
  country?: string;
  latitude?: number;
  longitude?: number;
  isPrimary?: boolean;
}

/** One civic address of the gateway's address register. */
export interface CivicAddress {
  unit?: string;
  number: string;
  /** Street name with its type, as the structured search answers it. */
  street?: string;
  /** Street name, as the free-text search answers it. */
  streetName?: string;
  city: string;
  province: string;
  postCode: string;
  latitude?: number;
  longitude?: number;
}

export interface AddressSearch {
  streetAddress: string;
  city: string;
  postalCode: string;
  unit?: string;
}
