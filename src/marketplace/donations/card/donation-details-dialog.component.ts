/*
 * Shows one donation with its total and its past payments, all taken from the data the opener
 * passes in. It sends nothing itself: its buttons only close the dialog, and the lower one does so
 * with a result that the opener compares by its exact text, so both sides must change together. A
 * missing history and an empty one both lead to the note that there are no donations.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import type { Donation } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatDay } from '../../market/market-rules';

/** Closes with "donate" when the citizen wants to give again. */
@Component({
  selector: 'app-donation-details-dialog',
  imports: [MarketLogoComponent, MatDialogModule, TranslatePipe],
  template: `
    <button
      type="button"
      mat-dialog-close
      class="nuvik-icon-button icon-close close"
      [aria-label]="'common.close' | translate"
    ></button>
    <header>
      <app-market-logo [icon]="donation.icon" />
      <h2 mat-dialog-title>{{ donation.name }}</h2>
    </header>
    <p>{{ donation.description }}</p>
    <dl>
      <div>
        <dt>
          @if (donation.frequency) {
            {{ 'pages.user-donations.frequency.' + donation.frequency | translate }}
          }
        </dt>
        <dd>{{ formatDay(donation.endDate) }}</dd>
      </div>
      <div class="total">
        <dt>Total</dt>
        <dd>\${{ donation.cost }}</dd>
      </div>
    </dl>
    <button type="button" class="nuvik-button nuvik-button--fullwidth" mat-dialog-close="donate">
      {{ 'pages.user-donations.donateAgain' | translate }}
    </button>

    <h3>{{ 'pages.user-donations.pastDonations' | translate }}</h3>
    <dl>
      @for (payment of donation.transactionHistory; track $index) {
        <div>
          <dt>{{ formatDay(payment.date) }}</dt>
          <dd>\${{ payment.cost }}</dd>
        </div>
      }
    </dl>
    @if (!donation.transactionHistory?.length) {
      <p>{{ 'pages.user-donations.noDonations' | translate }}</p>
    }
  `,
  styleUrl: '../../market/market-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DonationDetailsDialogComponent {
  /**
   * The opener must pass an object with a `donation`; opened without data, the token holds null
   * and this line throws. It is a plain value, read once, so a donation replaced elsewhere does
   * not show up in an open dialog.
   */
  protected readonly donation = inject<{ donation: Donation }>(MAT_DIALOG_DATA).donation;
  /**
   * Makes the function reachable from the template, for the end date and each payment.
   */
  protected readonly formatDay = formatDay;
}
