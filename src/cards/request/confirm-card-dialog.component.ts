/*
 * Lets the citizen look over a request in two steps, information and confirmation, before agreeing
 * to it. The form is filled once from the dialog's data and handed to both steps, and a signal
 * with the step's position decides which one the frame shows. Nothing is sent from here: the
 * dialog's result, true or false, is the whole answer, and whoever opened it has to act on that.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { injectCardConfig, injectTextOf } from '../card-config';
import { CardAction } from '../card-rules';
import { createCardRequestForm } from './card-request-form';
import { RequestFrameComponent } from './request-frame.component';
import type { ConfirmCardDialogData } from './send-card-request';
import { StepConfirmationComponent } from './step-confirmation.component';
import { StepInfoComponent } from './step-info.component';

/** Shows what a request without any form will carry, and closes with true once the citizen agrees. */
@Component({
  selector: 'app-confirm-card-dialog',
  imports: [
    IrrevocableDirective,
    LoadingButtonComponent,
    RequestFrameComponent,
    StepConfirmationComponent,
    StepInfoComponent,
    TranslatePipe,
  ],
  template: `
    <app-request-frame
      closable
      [cardType]="data.card.cardType"
      [heading]="heading"
      [steps]="steps"
      [current]="stepIndex()"
      (close)="closeDialog()"
    >
      @if (stepIndex() === 0) {
        <app-step-info fixedAddress [form]="form" [instructionsStepsInfo]="instructions('info')" />
      } @else {
        <app-step-confirmation [form]="form" [instructionsStepsConfirmation]="instructions('confirmation')" />
      }
      <div frameActions class="dialog-actions">
        @if (stepIndex() === 0) {
          <button type="button" class="nuvik-button" (click)="next()">
            {{ 'user-cards.common.button.next' | translate }}
          </button>
        } @else {
          <button type="button" data-back class="nuvik-button nuvik-button--blue-inversed" (click)="back()">
            {{ 'user-cards.common.button.back' | translate }}
          </button>
          <button
            type="button"
            class="nuvik-button"
            appIrrevocable
            [appLoadingButton]="processingSubmit()"
            (click)="submit()"
          >
            {{ 'user-cards.common.button.submit' | translate }}
          </button>
        }
      </div>
    </app-request-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmCardDialogComponent {
  private readonly dialogRef = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly textOf = injectTextOf();

  protected readonly data = inject<ConfirmCardDialogData>(MAT_DIALOG_DATA);
  /**
   * A translation key, not a text. Any action other than a renewal gets the heading for a new
   * card.
   */
  protected readonly heading =
    this.data.action === CardAction.RENEW ? 'user-cards.renew.heading' : 'user-cards.create.heading';
  protected readonly steps = [
    'user-cards.create.steps.information.heading',
    'user-cards.create.steps.confirmation.heading',
  ];
  /**
   * The personal facts come from the card, but the address is the first one of the profile. Both
   * named values stand after the spread so that they win over fields of the same name on the card.
   * With no address in the profile the control holds null. The form's validity decides nothing in
   * this class.
   */
  protected readonly form = createCardRequestForm({
    ...this.data.card,
    picture: this.data.card.photo,
    address: this.data.profile.addresses?.[0],
  });
  /**
   * Either 0 or 1, as next and back set fixed positions.
   */
  protected readonly stepIndex = signal(0);
  protected readonly processingSubmit = signal(false);
  private readonly cardConfig = injectCardConfig(() => this.data.card.cardType);

  /**
   * The configuration is read through a signal, so the text follows once it arrives or changes.
   */
  protected instructions(step: 'info' | 'confirmation'): string {
    return this.textOf(this.cardConfig()?.identity?.instructions?.steps?.[step]);
  }

  protected next(): void {
    this.stepIndex.set(1);
  }

  protected back(): void {
    this.stepIndex.set(0);
  }

  /**
   * Marks the button as busy before closing and never sets it back, since the dialog ends here.
   */
  protected submit(): void {
    this.processingSubmit.set(true);
    this.dialogRef.close(true);
  }

  /**
   * Gives false, unlike a close by Escape or the backdrop, for which Material gives undefined.
   * Callers should go on only when the result is true.
   */
  protected closeDialog(): void {
    this.dialogRef.close(false);
  }
}
