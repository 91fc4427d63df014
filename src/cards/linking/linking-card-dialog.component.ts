/*
 * Asks for the number of an existing card and links it to the citizen or to a relative. The state
 * of the number field is mirrored in a signal, from which the hint, its error colour and the
 * submit button follow. Submitting locks the dialog and sends the request for the right person.
 * Success closes the dialog with `true` and shows a message; failure unlocks it and explains why,
 * so the number can be corrected and sent again. The caller takes a result of `true` as the sign
 * that cards have changed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import type { CardType } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { map } from 'rxjs';
import { injectCardConfig, injectTextOf } from '../card-config';
import { cardNumberPattern, type CardHolder, exampleCardNumber, idOf } from '../card-rules';
import { RequestFrameComponent } from '../request/request-frame.component';

export interface LinkingCardDialogData {
  cardType: CardType;
  profile: CardHolder;
  /**
   * Decides which endpoint is called, which success text appears and for how long, and whether a
   * 409 gets a text of its own.
   */
  onBehalfOfFamilyMember: boolean;
}

const texts = 'user-cards.link.messages';

/**
 * Takes the answer's body from the `error` property, where Angular's HTTP errors keep it. Whatever
 * has no object there, such as a plain string or a lost connection without details, gives an empty
 * object, so callers can destructure the result without checks.
 */
const bodyOf = (failure: unknown): Record<string, unknown> => {
  const body: unknown = failure && typeof failure === 'object' && 'error' in failure && failure.error;
  return body && typeof body === 'object' ? { ...body } : {};
};

/** Links a card that the organisation has already given out, by its number. */
@Component({
  selector: 'app-linking-card-dialog',
  imports: [
    FormInputComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    ReactiveFormsModule,
    RequestFrameComponent,
    TranslatePipe,
  ],
  template: `
    <form [formGroup]="form" (ngSubmit)="submit()">
      <app-request-frame heading="user-cards.link.heading" [cardType]="data.cardType">
        <app-form-input
          disableMessages
          [label]="'user-cards.link.label' | translate"
          [formControl]="cardNumber"
        />
        <p class="control__hint" aria-live="polite" [class.error]="hasError()">
          @if (showsExample()) {
            {{ 'user-cards.link.messages.cardFormatExpected' | translate: { cardFormatExemple } }}
          }
        </p>
        <div frameActions class="dialog-actions">
          <button
            type="button"
            class="nuvik-button nuvik-button--blue-inversed"
            [disabled]="processingSubmit()"
            (click)="closeDialog()"
          >
            {{ 'user-cards.common.button.close' | translate }}
          </button>
          <button
            type="submit"
            class="nuvik-button"
            [class.nuvik-button--red]="!isValid()"
            appIrrevocable
            [appLoadingButton]="processingSubmit()"
            [inactive]="!isValid()"
          >
            {{ 'user-cards.common.button.submit' | translate }}
          </button>
        </div>
      </app-request-frame>
    </form>
  `,
  styles: `
    .control__hint {
      min-height: 2.2em;
    }

    .error {
      color: var(--error-text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkingCardDialogComponent {
  /**
   * The result is `true` after linking and `false` from the close button. Escape or a click beside
   * the dialog gives `undefined`, which callers must treat like `false`.
   */
  private readonly dialogRef = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly dialogs = inject(DialogsService);
  private readonly cards = inject(UserCardsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly textOf = injectTextOf();
  private readonly report = injectReport('Subscription');

  protected readonly data = inject<LinkingCardDialogData>(MAT_DIALOG_DATA);
  private readonly cardConfig = injectCardConfig(() => this.data.cardType);
  /**
   * Read once while the dialog is built, as is the pattern below. Without a configuration for this
   * card type, the type alone has to yield an example.
   */
  protected readonly cardFormatExemple = exampleCardNumber(this.cardConfig() ?? { type: this.data.cardType });
  /**
   * Both validators are needed, because Angular's pattern validator accepts an empty value.
   */
  protected readonly cardNumber = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(cardNumberPattern(this.cardConfig()?.regex))],
  });
  protected readonly form = new FormGroup({ cardNumber: this.cardNumber });
  /**
   * Listens to `events` rather than to value changes, because leaving the field changes `touched`
   * without changing the value. The initial value is needed since the control emits nothing on
   * subscription. The control must be declared above, as `readState` already runs here.
   */
  private readonly state = toSignal(this.cardNumber.events.pipe(map(() => this.readState())), {
    initialValue: this.readState(),
  });
  protected readonly isValid = computed(() => this.state().valid);
  /**
   * An untouched empty field is invalid but shows nothing. A first wrong character makes it dirty,
   * so the example appears in its plain colour; leaving the field makes it touched, and the same
   * example turns into an error.
   */
  protected readonly showsExample = computed(() => !this.state().valid && this.state().edited);
  /** While the citizen types, the example is only a help. */
  protected readonly hasError = computed(() => !this.state().valid && this.state().touched);
  protected readonly processingSubmit = signal(false);

  protected closeDialog(): void {
    this.dialogRef.close(false);
  }

  protected submit(): void {
    // Guards the request itself, whatever state the button is in: a second submit during the
    // first, or one with an invalid number, sends nothing.
    if (this.processingSubmit() || !this.isValid()) return;
    const { cardType, profile, onBehalfOfFamilyMember } = this.data;
    // Keeps the number as it was sent. The field stays editable while the request runs, and the
    // messages afterwards must name this number.
    const request = { cardType, cardNumber: this.cardNumber.value };
    this.setProcessing(true);
    this.report('Complete_Linking', 'Linking Completed', { cardType });
    // The request goes on when the page is left.
    const answer = onBehalfOfFamilyMember
      ? this.cards.familyPostLinkCard(request, idOf(profile))
      : this.cards.postLinkCard(request);
    answer.pipe(this.sessions.hold().whileHere()).subscribe({
      next: () => {
        this.dialogRef.close(true);
        this.reportSuccess(request.cardNumber);
      },
      // The dialog stays open with the number still in it. It has to be unlocked here, or it could
      // be neither closed nor submitted again.
      error: (failure: unknown) => {
        this.setProcessing(false);
        this.reportFailure(failure, request.cardNumber);
      },
    });
  }

  private readState() {
    const { valid, dirty, touched } = this.cardNumber;
    return { valid, touched, edited: dirty || touched };
  }

  /**
   * Keeps two locks in step: the signal disables the close button and marks the submit button as
   * loading, while `disableClose` stops Escape and clicks beside the dialog. Closing from code
   * still works, so success need not unlock first.
   */
  private setProcessing(isProcessing: boolean): void {
    this.processingSubmit.set(isProcessing);
    this.dialogRef.disableClose = isProcessing;
  }

  /**
   * A message about a relative stays for ten seconds instead of five.
   */
  private reportSuccess(cardNumber: string): void {
    const { onBehalfOfFamilyMember } = this.data;
    const cardType = this.textOf(this.cardConfig()?.identity?.label);
    const key = onBehalfOfFamilyMember ? 'familySuccess' : 'success';
    this.messages.success(this.translate.instant(`${texts}.${key}`, { cardType, cardNumber }), undefined, {
      timeOut: onBehalfOfFamilyMember ? 10_000 : 5000,
    });
  }

  /**
   * The order matters. A card that is already linked is recognised by its message, whatever the
   * status, and gets a dialog. Any other 409 means, for the citizen's own cards, that this card
   * type is already linked. For a relative such a 409 falls through to the general failure text,
   * as does everything else.
   */
  private reportFailure(failure: unknown, cardNumber: string): void {
    const { message, statusCode } = bodyOf(failure);
    if (message === 'card.errors.cardAlreadyLinked') this.openErrorDialog(cardNumber);
    else if (!this.data.onBehalfOfFamilyMember && statusCode === 409)
      this.messages.error(this.translate.instant(`${texts}.cardTypeAlreadyLinked`));
    else this.messages.failure(failure, `${texts}.error`);
  }

  /**
   * The number is free input from the form, so it is escaped before it becomes part of the
   * dialog's body.
   */
  private openErrorDialog(cardNumber: string): void {
    this.dialogs
      .inform({
        title: this.translate.instant(`${texts}.cardAlreadyLinked.title`),
        body: this.translate.instant(`${texts}.cardAlreadyLinked.description`, {
          cardNumber: escapeHtml(cardNumber),
        }),
        errorSeverity: DialogSeverity.Error,
      })
      .subscribe();
  }
}
