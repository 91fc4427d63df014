import type { HttpClient } from '@angular/common/http';
import { environment } from '@environments';
import { whateverItSays } from '@features/parking';
import type { Observable } from 'rxjs';
import { university } from '../permit-records';

/** What the vendor is asked to do: as a record it outlives the page, and can be asked again. */
export interface VendorAction {
  url: string;
  params: Record<string, unknown>;
  /** What the action is about, where it stands in place of a sign-in. */
  authorization?: string;
}

/** With the question that shows whether the order arrived. */
export interface PermitOrder extends VendorAction {
  /** The new permits that it is for. */
  lines: { name: string }[];
  permits: VendorAction;
}

export const sendAction = <Answer>(
  http: HttpClient,
  { url, params, authorization }: VendorAction,
): Observable<Answer> =>
  http.post<Answer>(
    url,
    { params },
    { ...(authorization !== undefined && { headers: { Authorization: authorization } }) },
  );

/** For actions whose answer is only a yes. */
export const sendOrder = (http: HttpClient, action: VendorAction): Observable<unknown> =>
  sendAction(http, action).pipe(whateverItSays());

/** The vendor keeps the university's permits apart from those of towns. */
export const permitUrl = (organisation: string): string =>
  organisation === university ? environment.BASKET_URL_QORA : environment.BASKET_URL;

export const askForPermits = (nuvikID: string, organisation: string): VendorAction => ({
  url: permitUrl(organisation),
  params: { action: 'getPermits', nuvikID, city: organisation },
});

export const withQuery = (url: string, members: Record<string, string | number>): string => {
  const query = Object.entries(members).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${url}?${query.join('&')}`;
};
