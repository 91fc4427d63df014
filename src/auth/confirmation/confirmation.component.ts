import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { ScreenSizeService } from '@core/services/screen/screen-size.service';
import { PrivacyPoliciesComponent } from '@features/shell/footer';
import type { Action } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { catchError, map, type Observable, switchMap, tap } from 'rxjs';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { type Answers, injectAsk } from '../ask';

/** A request that carries the token of a link, with the actions that answer it. */
export interface LinkRequest extends Answers {
  request: (props: { token: string }) => Action;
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

  private readonly ask = injectAsk();
  private readonly destroyRef = inject(DestroyRef);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly screen = inject(ScreenSizeService);

  protected readonly isMobile = Capacitor.getPlatform() !== 'web';
  protected readonly isLoading = signal(true);
  protected readonly confirmationSuccess = signal(false);
  protected readonly confirmationEmailSend = signal(false);
  protected readonly isSendingEmail = signal(false);

  constructor() {
    toObservable(this.token)
      .pipe(
        tap(() => {
          this.isLoading.set(true);
          this.confirmationEmailSend.set(false);
        }),
        // The answer can be told only once there are texts to tell it in.
        switchMap((token) => this.translate.get('frontEnd').pipe(map(() => token))),
        switchMap((token) => this.send(this.confirm(), token)),
        takeUntilDestroyed(),
      )
      .subscribe((isConfirmed) => {
        this.isLoading.set(false);
        this.confirmationSuccess.set(isConfirmed);
        if (isConfirmed) this.confirmed.emit();
      });
  }

  protected showPrivacyPolicies(): boolean {
    return this.screen.currentScreenSize() === 'XSmall' && this.screen.isValidSmallScreen();
  }

  /** A link that was sent is enough; after a failure the citizen may ask again. */
  protected resendConfirmationEmail(): void {
    if (this.confirmationEmailSend()) return;
    this.confirmationEmailSend.set(true);
    this.isSendingEmail.set(true);
    this.send(this.resend(), this.token())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((isSent) => {
        this.isSendingEmail.set(false);
        this.confirmationEmailSend.set(isSent);
      });
  }

  private send({ request, ...answers }: LinkRequest, token: string): Observable<boolean> {
    return this.ask(request({ token }), answers).pipe(
      map(() => {
        this.messages.success();
        return true;
      }),
      catchError((error: unknown) => {
        this.messages.error(firstMessage(error) ?? this.translate.instant('frontEnd.common.errors.unknown'));
        return [false];
      }),
    );
  }
}
