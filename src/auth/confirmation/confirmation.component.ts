/*
 * Each new token waits for the texts and is then redeemed by `redeem`, while
 * `resendConfirmationEmail` asks for another link with the same token. Both go through `send`,
 * which dispatches the request, waits for one of its two answers, shows a message and passes the
 * result to a callback. The callbacks set the signals that the template reads. Which actions are
 * used is up to the parent, through the inputs `confirm` and `resend`.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { isRefusal } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { ScreenSizeService } from '@core/services/screen/screen-size.service';
import { PrivacyPoliciesComponent } from '@features/shell/footer';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { switchMap, take, tap } from 'rxjs';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';

/** A request that carries the token of a link, with the actions that answer it. */
export interface LinkRequest {
  request: (props: { token: string }) => Action;
  success: { type: string };
  failure: { type: string };
}

/** Redeems the token of an e-mailed link, and asks for a new link where that fails. */
@Component({
  selector: 'app-confirmation',
  imports: [
    FloatingCenterHeaderComponent,
    LoadingButtonComponent,
    MatProgressSpinner,
    PrivacyPoliciesComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './confirmation.component.html',
  styleUrl: './confirmation.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationComponent {
  /** The group of the page's texts. */
  readonly texts = input.required<string>();
  readonly token = input.required<string>();
  readonly confirm = input.required<LinkRequest>();
  readonly resend = input.required<LinkRequest>();
  readonly confirmed = output();

  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly destroyRef = inject(DestroyRef);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly screen = inject(ScreenSizeService);

  /**
   * True in the native apps only: a browser on a phone reports "web" as well.
   */
  protected readonly isMobile = Capacitor.getPlatform() !== 'web';
  /**
   * Starts as true because the request follows without any act of the citizen.
   */
  protected readonly isLoading = signal(true);
  protected readonly confirmationSuccess = signal(false);
  /** Nobody has said yet whether the link is good. */
  protected readonly isUnanswered = signal(false);
  protected readonly confirmationEmailSend = signal(false);
  protected readonly isSendingEmail = signal(false);

  constructor() {
    // A required input cannot be read yet in the constructor. The observable gives its first value
    // once the input is set, and another whenever the token changes.
    toObservable(this.token)
      .pipe(
        tap(() => {
          // Clears what the previous token left behind, so that a link can be asked for again with
          // the new one.
          this.isLoading.set(true);
          this.confirmationEmailSend.set(false);
        }),
        // The answer can be told only once there are texts to tell it in.
        switchMap(() => this.translate.get('frontEnd')),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.redeem());
  }

  protected redeem(): void {
    this.isLoading.set(true);
    this.send(this.confirm(), (isConfirmed, error) => {
      this.isLoading.set(false);
      this.confirmationSuccess.set(isConfirmed);
      // A refusal is an answer, so it leaves this false; any other failure leaves open whether the
      // token was accepted.
      this.isUnanswered.set(!isConfirmed && !isRefusal(error));
      if (isConfirmed) this.confirmed.emit();
    });
  }

  protected showPrivacyPolicies(): boolean {
    return this.screen.currentScreenSize() === 'XSmall' && this.screen.isValidSmallScreen();
  }

  /** A link that was sent is enough; after a failure the citizen may ask again. */
  protected resendConfirmationEmail(): void {
    if (this.confirmationEmailSend()) return;
    // Set before the answer comes, so that a second click returns at the check above. A failure
    // sets it back to false.
    this.confirmationEmailSend.set(true);
    this.isSendingEmail.set(true);
    this.send(this.resend(), (isSent) => {
      this.isSendingEmail.set(false);
      this.confirmationEmailSend.set(isSent);
    });
  }

  private send(
    { request, success, failure }: LinkRequest,
    onAnswer: (isDone: boolean, error: unknown) => void,
  ): void {
    // Listens before the dispatch at the end, because the stream of actions does not replay: an
    // answer given at once would be missed. `take(1)` ends the wait, so a second request does not
    // call the first callback again.
    this.actions$
      .pipe(
        ofType<Action & { error?: unknown }>(success.type, failure.type),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ type, error }) => {
        const isDone = type === success.type;
        if (isDone) this.messages.success();
        else this.messages.failure(error, 'frontEnd.common.errors.unknown');
        onAnswer(isDone, error);
      });
    this.store.dispatch(request({ token: this.token() }));
  }
}
