import type { Business } from '@models';
import type { Observable } from 'rxjs';

export interface ShopSearch {
  categories?: string[];
  /** Kilometres; 0 for any distance. */
  distance?: number;
  onHomepage?: boolean;
  digest?: boolean;
  search?: string;
  sort?: 'distance' | 'name' | 'likes';
  page?: number;
  limit?: number;
}

/** The directory of local businesses. */
export abstract class TovantaBusinessService {
  /** A search text is looked for on one long page, whichever page is asked for. */
  abstract getShopsByOrganisation(organisationTag: string, search?: ShopSearch): Observable<Business[]>;
  abstract getCategoriesByOrganisation(organisationTag: string): Observable<string[]>;
  abstract getShopById(vendorId: string, businessId: string): Observable<Business>;
  abstract likeShop(vendorId: string, businessId: string, like: boolean): Observable<unknown>;
}
