/*
 * Works on the one provider passed in as dialog data. `submit` starts the sign-in at the provider,
 * whose code comes back to `linkAccount`, and that links or renews depending on the state at
 * opening. Unlinking takes another path: this dialog closes first, a confirmation follows, and
 * only then is the link deleted. Both paths end in `handleSuccess`, which updates the store, or in
 * `handleError`. The `loading` signal guards against a second request and against closing too
 * early.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { isSecureAddress } from '@core/services/web-address';
import { updateAvailableAuthProviders } from '@core/store/global/global.actions';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { type LinkedAccount, LinkedAccountState, SSOProviderBehavior, type SsoProvider } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';
import { filter } from 'rxjs';
import { injectProviderSignIn } from './provider-sign-in';

/** Links, renews or unlinks the citizen's account at one external provider. */
@Component({
  selector: 'app-account-link-dialog',
  imports: [DialogTitleComponent, InlineHtmlPipe, LoadingButtonComponent, TranslatePipe],
  templateUrl: './account-link-dialog.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountLinkDialogComponent {
  private readonly provider = inject<SsoProvider>(MAT_DIALOG_DATA);
  /**
   * Closes with the linked account, or with nothing after a cancellation or a failure.
   */
  private readonly dialogRef = inject<MatDialogRef<AccountLinkDialogComponent, LinkedAccount>>(MatDialogRef);
  private readonly dialogs = inject(DialogsService);
  private readonly store = inject(Store);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly externalAuth = inject(ExternalAuthService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Created in a field because it needs the injection context; the callback runs later, when there
   * is a code.
   */
  private readonly signInAtProvider = injectProviderSignIn((code) => this.linkAccount(code));
  private readonly organisationName = this.store.selectSignal(selectOrganisationName);

  protected readonly loading = signal(false);
  /**
   * Every state but `Unlinked` counts as an existing link, so such an account is renewed and not
   * linked anew.
   */
  protected readonly editMode = this.provider.state !== LinkedAccountState.Unlinked;
  protected readonly showForm = this.provider.behavior === SSOProviderBehavior.LoginForm;
  protected readonly nameParameter = computed(() => ({ name: this.organisationName() }));
  protected readonly dialogTitle = `dialogs.accountLink.${this.provider.associatedAccount ? 'editAccount' : 'linkAccount'}`;
  /**
   * This field and the button label below call methods that read `showForm` and `editMode`, so
   * they must stay after those two.
   */
  protected readonly instructions = this.provider.instructionTranslationKey ?? this.defaultInstructions();
  protected readonly submitButtonLabel = this.labelOfSubmitButton();

  protected submit(): void {
    // Providers with a login form are not handled by this method, as they need no redirect.
    if (this.loading() || this.showForm) return;
    const { redirectUrl } = this.provider;
    if (isSecureAddress(redirectUrl)) void this.signInAtProvider(redirectUrl);
    else this.handleError(new Error(`No web address: ${redirectUrl}`));
  }

  /**
   * Does nothing while a request runs. The handlers below therefore have to reset `loading` before
   * they call it, else the dialog would stay open.
   */
  protected closeDialog(account?: LinkedAccount): void {
    if (!this.loading()) this.dialogRef.close(account);
  }

  protected unlinkConfirmation(): void {
    if (this.loading()) return;
    // One after the other, so that the focus finds its way back to the page.
    this.dialogRef.afterClosed().subscribe(() => this.askToUnlink());
    this.dialogRef.close();
  }

  private askToUnlink(): void {
    // Any answer but a yes is filtered out, and nothing is deleted.
    this.dialogs
      .confirm({
        title: this.translate.instant('dialogs.accountLink.unlinkAccount'),
        body: this.translate.instant(
          'dialogs.accountLink.unlinkAccountConfirmationText',
          this.nameParameter(),
        ),
        confirm: this.translate.instant('dialogs.accountLink.unlink'),
        isDestructive: true,
      })
      .pipe(filter(Boolean))
      .subscribe(() => this.unlink());
  }

  private linkAccount(code: string): void {
    // A second code that arrives while the first is being redeemed is dropped.
    if (this.loading()) return;
    this.loading.set(true);
    const { organisation, provider } = this.provider;
    const call = this.editMode
      ? this.externalAuth.renewAccount(organisation, provider, { code })
      : this.externalAuth.linkAccount(organisation, provider, { code });
    // Destroying the dialog ends the subscription, so a late answer changes neither the store nor
    // the messages.
    call.pipe(takeUntilDestroyed(this.destroyRef)).subscribe({
      next: (account) => this.handleSuccess(account),
      error: (error: unknown) => this.handleError(error),
    });
  }

  /** Outlives the dialog, which is closed by then. */
  private unlink(): void {
    const { organisation, provider } = this.provider;
    this.externalAuth
      .deleteLink(organisation, provider)
      .pipe(this.sessions.hold().whileHere())
      .subscribe({
        next: () => this.handleSuccess(),
        error: (error: unknown) => this.handleError(error),
      });
  }

  /**
   * The argument decides the outcome: with an account the provider becomes `Linked`, without one
   * `Unlinked`.
   */
  private handleSuccess(account?: LinkedAccount): void {
    this.loading.set(false);
    const state = account ? LinkedAccountState.Linked : LinkedAccountState.Unlinked;
    // A copy, so the dialog data stays as it was. After unlinking, `associatedAccount` is
    // undefined and overwrites the old account.
    const provider = { ...this.provider, state, associatedAccount: account };
    this.store.dispatch(updateAvailableAuthProviders({ provider }));
    this.messages.success();
    this.closeDialog(account);
  }

  /**
   * Leaves the store untouched and closes without a result, so the caller sees no linked account.
   */
  private handleError(error: unknown): void {
    this.loading.set(false);
    this.messages.failure(error, 'common.unknownError');
    this.closeDialog();
  }

  /**
   * The form takes precedence over the edit mode: a linked account at a form provider reads
   * "inAppInstructions", at another one "editInstructions". These apply only where the provider
   * brings no key of its own.
   */
  private defaultInstructions(): string {
    const kind = this.showForm ? 'inApp' : this.editMode ? 'edit' : 'external';
    return `dialogs.accountLink.${kind}Instructions`;
  }

  private labelOfSubmitButton(): string {
    if (this.showForm) return 'dialogs.accountLink.linkAccountButton';
    return this.editMode ? 'common.continue' : 'dialogs.accountLink.confirmRedirect';
  }
}
