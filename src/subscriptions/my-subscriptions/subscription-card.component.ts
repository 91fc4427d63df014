/*
 * Presents a held plan, derives from it the state and the right to renew, and opens the details on
 * request. The parent supplies plan, holder and organisation and receives the plan's id when a
 * renewal is wanted. The card neither looks up the renewal nor touches the cart; the parent
 * reports progress back through the busy flag.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { UserSubscription } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { StepEligibleFamilyPictureComponent } from '../members/step-eligible-family-picture.component';
import { SubscriptionIconComponent } from '../subscription-icon.component';
import { holdingState } from '../subscription-rules';
import {
  SubscriptionDetailsDialogComponent,
  type SubscriptionDetailsDialogData,
} from './subscription-details-dialog.component';

/** One plan that somebody of the family holds. */
@Component({
  selector: 'app-subscription-card',
  imports: [LocalizeDatePipe, StepEligibleFamilyPictureComponent, SubscriptionIconComponent, TranslatePipe],
  templateUrl: './subscription-card.component.html',
  styleUrl: './subscription-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionCardComponent {
  readonly subscription = input.required<UserSubscription>();
  /**
   * Handed on to the details dialog, where the family picture uses it to show the citizen without
   * comparing ids.
   */
  readonly self = input(false, { transform: booleanAttribute });
  /** Who holds the plan. */
  readonly userId = input.required<string>();
  readonly org = input<string>();
  /** The renewal is on its way to the cart. */
  readonly isProcessing = input(false, { transform: booleanAttribute });
  /** Emits the plan's id. */
  readonly addToCart = output<string>();

  private readonly dialog = inject(MatDialog);

  protected readonly state = computed(() => holdingState(this.subscription()));
  /**
   * All three conditions must hold. A renewable plan with its owner set still cannot be renewed
   * once its state is 'inactive'.
   */
  protected readonly canRenew = computed(() => {
    const { isRenewable, owner } = this.subscription();
    return isRenewable && owner && this.state() !== 'inactive';
  });

  protected openDetails(): void {
    // The inputs are read at the moment of opening, so the dialog keeps showing these values even
    // if the card later gets others. The type arguments make the compiler check the data against
    // what the dialog expects.
    this.dialog.open<SubscriptionDetailsDialogComponent, SubscriptionDetailsDialogData>(
      SubscriptionDetailsDialogComponent,
      {
        data: {
          subscription: this.subscription(),
          self: this.self(),
          userId: this.userId(),
          org: this.org(),
        },
        width: '400px',
        panelClass: ['rounded-dialog', 'dialog-narrow'],
        autoFocus: false,
      },
    );
  }
}
