/*
 * Shows one permit as a card and opens the dialog that suits the organisation. The card is given a
 * signal and derives what it shows from it. At the university that same signal goes on to the
 * editable dialog, whose changes therefore appear on the card at once; elsewhere the dialog only
 * gets the current entry to read.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type WritableSignal,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { TranslatePipe } from '@ngx-translate/core';
import { type PermitEntry, PermitStatus, university } from '../permit-records';
import { cardColour } from '../permit-rules';
import { PermitBasketService } from '../services/permit-basket.service';
import { PermitStatusComponent } from '../status/permit-status.component';
import { AttachmentLinksComponent } from './attachment-links.component';
import { DialogPermitDetailsComponent } from './dialog-permit-details.component';
import {
  EditablePermitDetailComponent,
  type PermitDialogData,
} from './editable/editable-permit-detail.component';

/** The card of one permit. */
@Component({
  selector: 'app-permit-detail',
  imports: [AttachmentLinksComponent, PermitStatusComponent, TranslatePipe],
  templateUrl: './permit-detail.component.html',
  styleUrl: './permit-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitDetailComponent {
  /**
   * The signal itself is the input, so that the card can pass it on for writing.
   */
  readonly permit = input.required<WritableSignal<PermitEntry>>();

  private readonly dialog = inject(MatDialog);

  protected readonly isQora = inject(PermitBasketService).organisation === university;
  protected readonly isNarrow = injectMediaQuery('(max-width: 770px)');
  /**
   * Two reads: the outer call follows a parent that hands over another signal, the inner one a
   * change of the entry within it.
   */
  protected readonly entry = computed(() => this.permit()());
  /**
   * True while a renewal is available and has not been made yet; finish in the dialog turns it
   * false by setting alreadyRenewed.
   */
  protected readonly getPermitIsRenewed = computed(
    () => this.entry().renewAvailable && !this.entry().alreadyRenewed,
  );
  /**
   * Applies only at the university; other organisations show the dates whatever the status.
   */
  protected readonly hidesDates = computed(
    () => this.isQora && this.entry().status === PermitStatus.Requested,
  );
  protected readonly awaitsPayment = computed(
    () => this.isQora && this.entry().status === PermitStatus.AwaitingPayment,
  );
  protected readonly colour = computed(() => cardColour(this.entry().status));

  /**
   * The editable dialog opens here for the current period, hence false; renewalTime opens it for
   * the next.
   */
  protected permitDetails(): void {
    if (this.isQora) return this.openEditable(false);
    this.dialog.open<DialogPermitDetailsComponent, PermitEntry>(DialogPermitDetailsComponent, {
      panelClass: 'dialog-fills-tablet',
      data: this.entry(),
    });
  }

  protected renewalTime(): void {
    this.openEditable(true);
  }

  /**
   * Hands over the signal and not its value: a copy would leave the card unchanged after a payment
   * or a vehicle change.
   */
  private openEditable(renewRequest: boolean): void {
    this.dialog.open<EditablePermitDetailComponent, PermitDialogData>(EditablePermitDetailComponent, {
      panelClass: 'dialog-fills-tablet',
      data: { permit: this.permit(), renewRequest },
    });
  }
}
