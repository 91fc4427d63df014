import type {
  NavigationMenu,
  NoticeCategory,
  OrganisationConfiguration,
  OrganisationFeatures,
  OrganisationRecord,
} from '@models';
import type { Observable } from 'rxjs';

/** Finds the organisation of the page's host and reads organisations with their set-up. */
export abstract class OrganisationService {
  abstract getOrganisations(): Observable<OrganisationRecord[]>;
  abstract getOrganisationByTag(tag: string): Observable<OrganisationRecord>;
  abstract getOrganisationBySubdomain(subdomain: string): Observable<OrganisationRecord>;
  abstract getOrganisationConfiguration(tag: string): Observable<OrganisationConfiguration>;
  abstract getOrganisationFeaturesConfiguration(tag: string): Observable<OrganisationFeatures>;
  abstract getOrganisationNavigation(tag: string): Observable<Partial<NavigationMenu>>;
  abstract getNoticeCategories(language: string): Observable<NoticeCategory[]>;
  abstract getOrganisationFromAuth(): Observable<OrganisationRecord | undefined>;
  /** Completes without a value on a host that has no subdomain. */
  abstract getSubdomain(): Observable<string>;
  abstract stripSubdomainPrefix(label: string): string;
}
