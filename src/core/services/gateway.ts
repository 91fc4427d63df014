import { type HttpClient, HttpContext, HttpContextToken } from '@angular/common/http';
import { environment } from '@environments';
import type { CoreConfig, Page } from '@models';
import { map, type Observable } from 'rxjs';

/** Tags a path of the gateway: each value put into it is encoded as one URI component. */
export const gatewayUrl = (path: TemplateStringsArray, ...values: (string | number)[]): string =>
  environment.API_GATEWAY_URL + String.raw({ raw: path }, ...values.map(encodeURIComponent));

/** Asks for platform-wide data instead of one organisation's. */
export const platformWide = { 'x-organisation': 'ALL' };

/** The edition that the service-state, collection and calendar back ends answer for. */
export const cityProvider = { 'X-nuvik-provider': 'Vell' };

export const readCoreConfig = (http: HttpClient): Observable<CoreConfig> =>
  http.get<CoreConfig>(gatewayUrl`/configurations/core`, { headers: platformWide });

export const needsContent = new HttpContextToken(() => false);

/** Options of a write whose answer the program goes on with: nothing, or a plain "OK", in its place is a failure. */
export const withContent = (): { context: HttpContext } => ({
  context: new HttpContext().set(needsContent, true),
});

/** The answer tells where the file is now. */
export const upload = <Answer = string[]>(http: HttpClient, url: string, file: File): Observable<Answer> => {
  const form = new FormData();
  form.append('file', file);
  return http.post<Answer>(url, form, withContent());
};

/** A page of a list; an empty one may come without its entries. */
export const readPage = <Entry>(http: HttpClient, url: string): Observable<Page<Entry>> =>
  http.get<Partial<Page<Entry>> | null>(url).pipe(map((answer) => ({ ...answer, docs: answer?.docs ?? [] })));
