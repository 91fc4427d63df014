/*
 * Shows the address of the profile in a disabled field and lets the citizen ask for a confirmation
 * message. A press sends one action with the address and the user id, then waits for the matching
 * success or error action. Success hides the button and failure leaves it for another try. The
 * mark of a validated channel does not follow from that answer: it appears once the profile in the
 * store says so.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { validateEmail, validateEmailError, validateEmailSuccess } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { ChannelBoxComponent } from './channel-box.component';

/** The e-mail address, which is confirmed through a link that the citizen is sent. */
@Component({
  selector: 'app-email-channel',
  imports: [
    ChannelBoxComponent,
    FormErrorComponent,
    FormInputComponent,
    FormsModule,
    LoadingButtonComponent,
    TranslatePipe,
  ],
  template: `
    <app-channel-box [channel]="channel" [validated]="isValidated()">
      <div class="field">
        <app-form-input
          hideLabel
          type="email"
          disabled
          [label]="'common.fields.email' | translate"
          [ngModel]="email()"
          [forceErrors]="!email()"
        >
          <app-form-error>{{ 'pages.notificationSettings.email.validator' | translate }}</app-form-error>
        </app-form-input>
        @if (email() && !isValidated() && !isSent()) {
          <button
            type="button"
            class="nuvik-button"
            [appLoadingButton]="loading()"
            (click)="patchValidateEmail()"
          >
            {{ 'pages.notificationSettings.validateEmailButton' | translate }}
          </button>
        }
      </div>
    </app-channel-box>
  `,
  styleUrl: './channel-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailChannelComponent {
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  /**
   * takeUntilDestroyed() is called from a method, outside the injection context, and therefore has
   * to be handed this reference.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly profile = inject(Store).selectSignal(selectProfile);

  protected readonly channel = NotificationChannel.EMAIL;
  /**
   * Empty while the profile is not loaded or has no address; the field then shows its error and
   * the button is left out.
   */
  protected readonly email = computed(() => this.profile()?.email ?? '');
  protected readonly isValidated = computed(() => !!this.profile()?.emailValidate);
  /**
   * Lives only as long as this component: whoever leaves the page and returns before confirming is
   * offered the button again.
   */
  protected readonly isSent = signal(false);
  protected readonly loading = signal(false);

  protected patchValidateEmail(): void {
    const userId = this.profile()?.id;
    // A second press while a request is out is dropped, and so is one before the profile has
    // brought an id.
    if (this.loading() || !userId) return;
    this.loading.set(true);
    this.sender
      .send(
        validateEmail({ payload: { email: this.email() }, userId }),
        validateEmailSuccess,
        validateEmailError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        // Released on success and failure alike; otherwise the check at the top would turn down
        // every later press.
        this.loading.set(false);
        // Both outcomes arrive as ordinary values, so the type of the action tells them apart.
        this.isSent.set(type === validateEmailSuccess.type);
        if (this.isSent()) this.messages.success();
        else
          this.messages.error(
            this.translate.instant('pages.notificationSettings.email.sent-validation-error'),
          );
      });
  }
}
