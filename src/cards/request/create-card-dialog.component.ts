/*
 * Leads through the steps of a request, checks the form on the way, sends it and tells how it
 * went. The card type's configuration is read once, at the start, and settles whether proofs are
 * needed, which in turn settles the form's controls and the list of steps. Changes in the form are
 * turned into a signal, and together with the running uploads it decides whether the citizen can
 * go on. The fields build on each other, so their order in the class matters. Success closes the
 * dialog, while failure leaves it open for another try.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import type { CardRequest } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { map } from 'rxjs';
import { injectCardConfig, injectTextOf } from '../card-config';
import { CardAction } from '../card-rules';
import { createCardRequestForm } from './card-request-form';
import { RequestFrameComponent } from './request-frame.component';
import { type CreateCardDialogData, sendCardRequest } from './send-card-request';
import { StepAttachmentsComponent } from './step-attachments.component';
import { StepConfirmationComponent } from './step-confirmation.component';
import { StepInfoComponent } from './step-info.component';

type Step = 'information' | 'attachments' | 'confirmation';

/** Asks for a card, or for its renewal, step by step. */
@Component({
  selector: 'app-create-card-dialog',
  imports: [
    IrrevocableDirective,
    LoadingButtonComponent,
    RequestFrameComponent,
    StepAttachmentsComponent,
    StepConfirmationComponent,
    StepInfoComponent,
    TranslatePipe,
  ],
  templateUrl: './create-card-dialog.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [FileUploads],
})
export class CreateCardDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly cards = inject(UserCardsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  /**
   * Provided by this component, so each dialog starts with uploads of its own, and the step for
   * proofs inside it gets this same instance.
   */
  protected readonly uploads = inject(FileUploads);
  private readonly textOf = injectTextOf();
  private readonly report = injectReport('Subscription');

  protected readonly data = inject<CreateCardDialogData>(MAT_DIALOG_DATA);
  protected readonly isRenewal = this.data.action === CardAction.RENEW;
  protected readonly cardConfig = injectCardConfig(() => this.data.card.cardType);
  /**
   * Read once, while the dialog is being made. A configuration that arrives later changes neither
   * the form nor the steps. Without a count no proofs are asked for.
   */
  protected readonly requiredAttachmentsCount = this.cardConfig()?.proofOfIdentityCount ?? 0;
  /**
   * Must come after the count and the data, which createForm reads.
   */
  protected readonly form = this.createForm();
  /**
   * The form is the one source for this: the step for proofs exists exactly when the control does.
   */
  protected readonly steps: Step[] = this.form.controls.attachments
    ? ['information', 'attachments', 'confirmation']
    : ['information', 'confirmation'];
  protected readonly stepNames = this.steps.map((step) => `user-cards.create.steps.${step}.heading`);
  protected readonly stepIndex = signal(0);
  protected readonly step = computed(() => this.steps[this.stepIndex()]);
  protected readonly processingSubmit = signal(false);

  /**
   * Validity of a form is not a signal, so computed values would miss its changes. The events
   * stream says nothing at the start, hence the initial value.
   */
  private readonly validity = toSignal(this.form.events.pipe(map(() => this.readValidity())), {
    initialValue: this.readValidity(),
  });
  /**
   * The first step looks at the personal facts alone, since the proofs are still empty then and
   * would block it. Later steps need everything valid and no upload under way. With two proofs
   * required and one uploaded, the control is invalid and the citizen stays on the step.
   */
  protected readonly canGoOn = computed(() =>
    this.step() === 'information'
      ? this.validity().information
      : this.validity().all && !this.uploads.running(),
  );

  protected instructions(step: 'info' | 'attachments' | 'confirmation'): string {
    return this.textOf(this.cardConfig()?.identity?.instructions?.steps?.[step]);
  }

  /**
   * Checks again, so a call without a valid step does nothing. The position has no upper bound
   * here: call it only while another step follows.
   */
  protected next(): void {
    if (this.canGoOn()) this.stepIndex.update((index) => index + 1);
  }

  protected back(): void {
    this.stepIndex.update((index) => index - 1);
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  /**
   * A second call while the first request runs is ignored, so one click too many does not send the
   * request twice.
   */
  protected submit(): void {
    if (this.processingSubmit() || !this.canGoOn()) return;
    this.setProcessing(true);
    this.report('Pay_Subscription_Complete', 'Subscription Completed', { cardType: this.data.card.cardType });
    // The request goes on when the page is left.
    this.send()
      .pipe(this.sessions.hold().whileHere())
      .subscribe({
        // Processing is not reset, as the dialog is gone by then.
        next: () => {
          this.dialogRef.close();
          this.reportSuccess();
        },
        error: (failure: unknown) => {
          // Frees the button and lets the dialog be closed again, with all that was filled in
          // still there. A failed renewal gets one fixed text, while a failed first request passes
          // the failure itself along.
          this.setProcessing(false);
          if (this.isRenewal) this.messages.error(this.translate.instant('user-cards.renew.messages.error'));
          else this.messages.failure(failure, 'user-cards.create.messages.error');
        },
      });
  }

  private createForm() {
    const { card, profile } = this.data;
    const form = createCardRequestForm({
      ...profile,
      address: profile.addresses?.[0],
      cardType: card.cardType,
    });
    // Validators.minLength counts the entries of an array as it counts letters. With a count of 2,
    // one proof is too few and two or more are enough.
    if (this.requiredAttachmentsCount > 0) {
      const validators = [Validators.required, Validators.minLength(this.requiredAttachmentsCount)];
      form.addControl('attachments', new FormControl<string[]>([], { nonNullable: true, validators }));
    }
    return form;
  }

  /** The proofs come in a later step than the rest. */
  private readValidity() {
    // Takes the proofs out of the controls, so that what remains is exactly what the first step
    // must have valid.
    const { attachments, ...information } = this.form.controls;
    const isValid = Object.values(information).every(({ valid }) => valid);
    // Without a control for proofs the comparison is undefined with false, which holds, so the
    // personal facts decide alone.
    return { information: isValid, all: isValid && attachments?.valid !== false };
  }

  private send() {
    // The raw value also includes disabled controls, which the plain value would leave out.
    const {
      address,
      picture,
      attachments = [],
      cardType,
      firstName,
      lastName,
      sex,
      birthDate,
    } = this.form.getRawValue();
    // The request names some things differently from the form: picture becomes photo, and
    // attachments become proofOfIdentity, an empty list when none were asked for. An address of
    // null becomes undefined.
    const request: CardRequest = {
      cardType,
      address: address ?? undefined,
      firstName,
      lastName,
      photo: picture,
      sex,
      birthDate,
      proofOfIdentity: attachments,
    };
    return sendCardRequest(this.cards, request, this.data);
  }

  private setProcessing(isProcessing: boolean): void {
    this.processingSubmit.set(isProcessing);
    // Keeps Escape and the backdrop from closing the dialog while the request runs. A call of
    // close on the reference still works.
    this.dialogRef.disableClose = isProcessing;
  }

  /**
   * A renewal gets the same text for anyone; only a first request for a family member names the
   * person.
   */
  private reportSuccess(): void {
    const { profile, onBehalfOfFamilyMember } = this.data;
    if (this.isRenewal) this.messages.success(this.translate.instant('user-cards.renew.messages.success'));
    else if (!onBehalfOfFamilyMember)
      this.messages.success(this.translate.instant('user-cards.create.messages.success'));
    else {
      const { firstName, lastName } = profile;
      const text = this.translate.instant('user-cards.create.messages.familySuccess', {
        firstName,
        lastName,
      });
      this.messages.success(text, undefined, { timeOut: 5000 });
    }
  }
}
