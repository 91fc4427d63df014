/*
 * Lists identity providers, links, renews or removes accounts through the gateway, and opens the
 * dialog that yields a linked account. The request methods return cold observables: nothing is
 * sent before a subscription, and a further subscription sends again. The dialog works the other
 * way round and opens as soon as it is asked for.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import type { LinkedAccount, SsoProvider } from '@models';
import { AsyncSubject, defaultIfEmpty, type Observable, switchMap } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { openLazyDialog } from '../lazy-dialog';
import { ACCOUNT_LINK_DIALOG, ExternalAuthService } from './external-auth.service';

@Injectable()
export class ExternalAuthServiceImpl extends ExternalAuthService {
  private readonly http = inject(HttpClient);
  private readonly injector = inject(Injector);
  private readonly loadDialog = inject(ACCOUNT_LINK_DIALOG);

  getAvailableProviders(): Observable<SsoProvider[]> {
    return this.http.get<SsoProvider[]>(gatewayUrl`/connector-gateway/external-auth`);
  }

  linkAccount(organisationTag: string, provider: string, body: { code: string }): Observable<LinkedAccount> {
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
    // The subject holds back the last value until the dialog's stream completes, then gives it to
    // late subscribers too. Several subscribers thus share one dialog, and unsubscribing does not
    // close it.
    const result = new AsyncSubject<LinkedAccount | undefined>();
    // If the stream completes without a value, `defaultIfEmpty` still makes the subject emit
    // `undefined`; an error reaches the subscribers as an error.
    openLazyDialog<unknown, LinkedAccount>(this.injector, this.loadDialog, {
      panelClass: 'account-link-dialog',
      width: '36.25rem',
      maxWidth: '90vw',
      autoFocus: false,
      data: { ...provider, instructionTranslationKey: 'dialogs.accountLink.permitExternalInstructions' },
    })
      .pipe(
        switchMap((dialog) => dialog.afterClosed()),
        defaultIfEmpty(undefined),
      )
      .subscribe(result);
    return result;
  }
}
