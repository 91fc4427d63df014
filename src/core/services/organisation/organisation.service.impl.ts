/*
 * Looks up organisations and what belongs to them: settings, features, menu and notice categories.
 * An organisation can be found by its tag, by the subdomain of the page's address or by the tag in
 * the store's sign-in state. Nothing is kept here, so each subscription to a gateway call asks
 * again.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import type {
  NavigationMenu,
  NoticeCategory,
  OrganisationConfiguration,
  OrganisationFeatures,
  OrganisationRecord,
} from '@models';
import { Store } from '@ngrx/store';
import { EMPTY, type Observable, of, retry, switchMap, take, timer } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { WINDOW } from '../window';
import { OrganisationService } from './organisation.service';

/** In the order in which they are tried: a longer prefix comes before the one it ends with. */
const subdomainPrefixes = ['dev-admin-', 'test-admin-', 'uat-admin-', 'dev-', 'test-', 'uat-'];

@Injectable()
export class OrganisationServiceImpl extends OrganisationService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly window = inject(WINDOW);

  getOrganisations(): Observable<OrganisationRecord[]> {
    // `retry(1)` sends a failed request once more without a pause; the error reaches the caller if
    // that fails too.
    return this.http.get<OrganisationRecord[]>(gatewayUrl`/organisations`).pipe(retry(1));
  }

  getOrganisationByTag(tag: string): Observable<OrganisationRecord> {
    return this.http.get<OrganisationRecord>(gatewayUrl`/organisations/${tag}`).pipe(retry(1));
  }

  getOrganisationBySubdomain(subdomain: string): Observable<OrganisationRecord> {
    return this.http
      .get<OrganisationRecord>(gatewayUrl`/organisations/subdomain/${subdomain}`)
      .pipe(retry(1));
  }

  /**
   * The path names no organisation, so the tag travels in the `x-organisation` header. The
   * features and the menu are asked for in the same way.
   */
  getOrganisationConfiguration(tag: string): Observable<OrganisationConfiguration> {
    return this.http
      .get<OrganisationConfiguration>(gatewayUrl`/configurations/platform`, {
        headers: { 'x-organisation': tag },
      })
      .pipe(retry(1));
  }

  getOrganisationFeaturesConfiguration(tag: string): Observable<OrganisationFeatures> {
    // Not repeated: the first failure goes to the caller.
    return this.http.get<OrganisationFeatures>(gatewayUrl`/configurations/features`, {
      headers: { 'x-organisation': tag },
    });
  }

  getOrganisationNavigation(tag: string): Observable<Partial<NavigationMenu>> {
    return this.http
      .get<Partial<NavigationMenu>>(gatewayUrl`/contents/menu`, { headers: { 'x-organisation': tag } })
      .pipe(retry(1));
  }

  getNoticeCategories(language: string): Observable<NoticeCategory[]> {
    return this.http.get<NoticeCategory[]>(gatewayUrl`/notices/categories`, {
      headers: { 'Accept-Language': language },
    });
  }

  getOrganisationFromAuth(): Observable<OrganisationRecord | undefined> {
    // Waits 100 ms, then takes the tag that the store holds at that moment. `take(1)` means that a
    // later tag is not followed, and without a tag the answer is undefined, not an error. Both
    // this `retry(1)` and the one in `getOrganisationByTag` apply, so a failing lookup makes up to
    // four requests, two times two.
    return timer(100).pipe(
      switchMap(() => this.store.select(selectAuthOrg).pipe(take(1))),
      switchMap((tag) => (tag ? this.getOrganisationByTag(tag).pipe(retry(1)) : of(undefined))),
    );
  }

  getSubdomain(): Observable<string> {
    const labels = this.window.location.hostname.split('.');
    // Comes before the count of labels, so this name is found at any place in the host, however
    // short the host is.
    if (labels.includes('lorimont')) return of('lorimont');
    // With fewer than three labels, as in `localhost`, there is no subdomain: the stream completes
    // without a value, so a subscriber must not count on one.
    return labels.length < 3 ? EMPTY : of(this.stripSubdomainPrefix(labels[0]));
  }

  stripSubdomainPrefix(label: string): string {
    // The first match wins and a single prefix is cut: `dev-admin-town` gives `town`, where trying
    // `dev-` first would leave `admin-town`. A label without a known prefix comes back whole.
    const prefix = subdomainPrefixes.find((known) => label.startsWith(known)) ?? '';
    return label.slice(prefix.length);
  }
}
