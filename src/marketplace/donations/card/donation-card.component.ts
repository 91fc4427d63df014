/*
 * Shows one donation and opens its details when the name is pressed. The card itself starts no new
 * donation: it waits for the dialog to close and, on the result "donate", emits the donation for
 * its parent to act on.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { Donation } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatDay } from '../../market/market-rules';
import { DonationDetailsDialogComponent } from './donation-details-dialog.component';

/** What was given to an organisation; a press shows the payments and offers to give again. */
@Component({
  selector: 'app-donation-card',
  imports: [MarketLogoComponent, TranslatePipe],
  template: `
    @let gift = donation();
    <app-market-logo [icon]="gift.icon" />
    <div class="columns">
      <div>
        <h2>
          <button type="button" aria-haspopup="dialog" (click)="openDetailsDialog()">{{ gift.name }}</button>
        </h2>
        @if (gift.frequency) {
          <p>{{ 'pages.user-donations.frequency.' + gift.frequency | translate }}</p>
          @if (gift.endDate) {
            <p>
              <strong>{{ gift.frequency === 'ONCE' ? '' : 'Since:' }} {{ formatDay(gift.endDate) }}</strong>
            </p>
          }
        }
      </div>
      <p class="amount">
        {{ 'pages.user-donations.total' | translate }} <strong>\${{ gift.cost }}</strong>
      </p>
    </div>
  `,
  styleUrl: '../../market/market-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DonationCardComponent {
  /**
   * Required, so reading it before the parent has bound it throws; the code reads it only in the
   * template and on a press.
   */
  readonly donation = input.required<Donation>();
  /** The citizen wants to give again. */
  readonly primaryAction = output<Donation>();

  private readonly dialog = inject(MatDialog);
  /**
   * A template reaches only members of its class, hence the imported function is kept as a field.
   */
  protected readonly formatDay = formatDay;

  protected openDetailsDialog(): void {
    // Read once, so the donation emitted later is the one the dialog showed, even if the input
    // changes meanwhile.
    const donation = this.donation();
    // The stream after closing emits once and completes, so nothing needs to be unsubscribed.
    // Closing by the close button, the backdrop or Escape gives a result other than "donate" and
    // emits nothing.
    this.dialog
      .open(DonationDetailsDialogComponent, {
        panelClass: ['donation-details-dialog-container', 'dialog-narrow'],
        data: { donation },
      })
      .afterClosed()
      .subscribe((result) => result === 'donate' && this.primaryAction.emit(donation));
  }
}
