/*
 * Reaches the gateway's endpoints for external accounts and opens the dialog that links one. The
 * request methods return cold observables, so nothing is sent before a subscription and each
 * subscription sends anew. openDialog instead starts at once and hands back a subject with the
 * outcome.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { gatewayUrl } from '@core/services/gateway';
import type { LinkedAccount, SsoProvider } from '@models';
import { AsyncSubject, defaultIfEmpty, type Observable, switchMap } from 'rxjs';
import { openAccountLink } from './open-account-link';

@Injectable()
export class ExternalAuthServiceImpl extends ExternalAuthService {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);

  getAvailableProviders(): Observable<SsoProvider[]> {
    return this.http.get<SsoProvider[]>(gatewayUrl`/connector-gateway/external-auth`);
  }

  linkAccount(organisationTag: string, provider: string, body: { code: string }): Observable<LinkedAccount> {
    // The template tag encodes what it inserts: an organisation tag of "ORG 1" becomes ORG%201 in
    // the path.
    return this.http.post<LinkedAccount>(
      gatewayUrl`/connector-gateway/external-auth/${provider}/${organisationTag}/link`,
      body,
    );
  }

  renewAccount(organisationTag: string, provider: string, body: { code: string }): Observable<LinkedAccount> {
    return this.http.patch<LinkedAccount>(
      gatewayUrl`/connector-gateway/external-auth/${provider}/${organisationTag}/renew`,
      body,
    );
  }

  deleteLink(organisationTag: string, provider: string): Observable<unknown> {
    return this.http.delete(gatewayUrl`/connector-gateway/external-auth/${provider}/${organisationTag}/link`);
  }

  openDialog(provider: SsoProvider): Observable<LinkedAccount | undefined> {
    // AsyncSubject gives out its last value on completion, so a caller that subscribes after the
    // dialog has closed still gets the outcome. Closing without an account gives undefined.
    const result = new AsyncSubject<LinkedAccount | undefined>();
    openAccountLink(this.injector, {
      ...provider,
      instructionTranslationKey: 'dialogs.accountLink.permitExternalInstructions',
    })
      .pipe(
        switchMap((dialog) => dialog.afterClosed()),
        defaultIfEmpty(undefined),
      )
      .subscribe(result);
    return result;
  }
}
