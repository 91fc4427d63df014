/*
 * Shows the details of one plan in a Material dialog: whom it covers, how long it is valid and
 * what it includes. Everything arrives as dialog data when the card opens it, and the dialog loads
 * nothing on its own account; the family picture inside may still request the members of a family
 * plan. Closing hands back no result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { UserSubscription } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { StepEligibleFamilyPictureComponent } from '../members/step-eligible-family-picture.component';
import { SubscriptionIconComponent } from '../subscription-icon.component';

/**
 * The contract between the card that opens the dialog and the dialog itself. A new field has to be
 * filled in where the card calls open().
 */
export interface SubscriptionDetailsDialogData {
  subscription: UserSubscription;
  /**
   * True shows the citizen as the holder of an individual plan, whatever userId says.
   */
  self: boolean;
  /**
   * Used to find the holder of an individual plan when self is false.
   */
  userId: string;
  /** The organisation's tag. */
  org: string | undefined;
}

/**
 * The validity comes from startDate and endDate, the period of the plan as held, whereas the cart
 * cards show the purpose dates. A plan whose description is missing or empty gets the default
 * text, because the template falls back with || and not with ??.
 */
@Component({
  selector: 'app-subscription-details-dialog',
  imports: [
    DialogTitleComponent,
    LocalizeDatePipe,
    StepEligibleFamilyPictureComponent,
    SubscriptionIconComponent,
    TranslatePipe,
  ],
  template: `
    @let plan = data.subscription;
    <div class="top">
      <app-subscription-icon [category]="plan.category" />
      <app-dialog-title
        [title]="
          plan.name +
          ' | ' +
          ('user-subscriptions.subscription.subscription-type.' + plan.subscriptionType | translate)
        "
        (close)="dialog.close()"
      />
    </div>

    <h3>{{ 'user-subscriptions.subscription-details-dialog.title' | translate }}</h3>
    <app-step-eligible-family-picture
      [selectedSubscription]="plan"
      [self]="data.self"
      [userId]="data.userId"
      [org]="data.org"
    />

    <h3>{{ 'user-subscriptions.subscription-details-dialog.validity' | translate }}</h3>
    <p>
      {{ 'user-subscriptions.subscription-details-dialog.from' | translate }}
      <strong>{{ plan.startDate | localizeDate }}</strong>
      {{ 'user-subscriptions.subscription-details-dialog.to' | translate }}
      <strong>{{ plan.endDate | localizeDate }}</strong>
    </p>

    <h3>{{ 'user-subscriptions.subscription-details-dialog.details' | translate }}</h3>
    <p>{{ plan.description || ('user-subscriptions.default-subscription-detail' | translate) }}</p>
  `,
  styles: `
    .top {
      display: flex;
      gap: 12px;

      app-subscription-icon {
        margin-top: 10px;
      }

      app-dialog-title {
        flex: 1;
        margin-bottom: 0;
      }
    }

    h3 {
      margin: 20px 0 8px;
      font-size: var(--text-body);
      font-weight: 700;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscriptionDetailsDialogComponent {
  /**
   * The type argument is a promise to the compiler and checks nothing at run time. The token is
   * provided by opening through MatDialog, so the component cannot be created outside a dialog.
   */
  protected readonly data = inject<SubscriptionDetailsDialogData>(MAT_DIALOG_DATA);
  protected readonly dialog = inject(MatDialogRef);
}
