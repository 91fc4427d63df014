/*
 * Reads the directory of shops from the gateway and sends likes to it. A search is first turned
 * into a query string with defaults, then added to the address of the vendor's shops; the other
 * calls need no more than their path. Nothing is sent until the caller subscribes.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Business } from '@models';
import { map, type Observable } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { type ShopSearch, TovantaBusinessService } from './tovanta-business.service';

/**
 * Spreading a falsy value adds no key, so a distance of 0, an empty list of categories or a flag
 * set to false is left out. `{ search: 'bread', page: 3 }` gives
 * `sort=distance&page=1&limit=100&search=bread`: a search overrides both page and limit.
 */
const toQuery = ({
  categories,
  distance,
  onHomepage,
  digest,
  search,
  sort = 'distance',
  page = 1,
  limit = 50,
}: ShopSearch): string =>
  new URLSearchParams({
    ...(categories?.length && { category: categories.join() }),
    ...(distance && { distance: String(distance) }),
    ...(onHomepage && { onHomepage: 'true' }),
    ...(digest && { digest: 'true' }),
    sort,
    page: search ? '1' : String(page),
    limit: search ? '100' : String(limit),
    ...(search && { search }),
  }).toString();

@Injectable()
export class TovantaBusinessServiceImpl extends TovantaBusinessService {
  private readonly http = inject(HttpClient);

  getShopsByOrganisation(organisationTag: string, search: ShopSearch = {}): Observable<Business[]> {
    // `URLSearchParams` has escaped the query already, so it is joined on outside the `gatewayUrl`
    // template.
    return this.http
      .get<{ data: Business[] }>(gatewayUrl`/market/vendor/${organisationTag}/shops` + `?${toQuery(search)}`)
      .pipe(map(({ data }) => data));
  }

  getCategoriesByOrganisation(organisationTag: string): Observable<string[]> {
    return this.http.get<string[]>(gatewayUrl`/market/vendor/${organisationTag}/categories`);
  }

  getShopById(vendorId: string, businessId: string): Observable<Business> {
    return this.http.get<Business>(gatewayUrl`/market/vendor/${vendorId}/shop/${businessId}`);
  }

  likeShop(vendorId: string, businessId: string, like: boolean): Observable<unknown> {
    const url = gatewayUrl`/market/vendor/${vendorId}/shop/${businessId}/like`;
    // Both directions use one address: POST sets the like, DELETE takes it back.
    return like ? this.http.post(url, {}) : this.http.delete(url);
  }
}
