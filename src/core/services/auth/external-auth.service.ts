import type { LinkedAccount, SsoProvider } from '@models';
import type { Observable } from 'rxjs';

/** Links the citizen's account to an account at an external identity provider. */
export abstract class ExternalAuthService {
  abstract getAvailableProviders(): Observable<SsoProvider[]>;
  abstract linkAccount(
    organisationTag: string,
    provider: string,
    body: { code: string },
  ): Observable<LinkedAccount>;
  abstract renewAccount(
    organisationTag: string,
    provider: string,
    body: { code: string },
  ): Observable<LinkedAccount>;
  abstract deleteLink(organisationTag: string, provider: string): Observable<unknown>;
  /** Emits once, when the dialog closes: the associated account, or nothing. */
  abstract openDialog(provider: SsoProvider): Observable<LinkedAccount | undefined>;
}
