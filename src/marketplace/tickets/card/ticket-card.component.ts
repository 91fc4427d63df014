/*
 * Shows one purchased ticket entry as a card with its shop, its day and the number of tickets. The
 * parent passes the ticket and the key of its status; an empty key leaves the status out. A press
 * on the name hands both to the details dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { PurchasedTicket } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatDay } from '../../market/market-rules';
import { TicketDetailsDialogComponent } from './ticket-details-dialog.component';

/** The tickets of a day; a press shows what they are. */
@Component({
  selector: 'app-ticket-card',
  imports: [MarketLogoComponent, TranslatePipe],
  template: `
    <app-market-logo [icon]="ticket().icon" />
    <div class="columns">
      <div>
        <h2>
          <button type="button" aria-haspopup="dialog" (click)="openDetailsDialog()">
            {{ ticket().name }}
          </button>
        </h2>
        <p>{{ ticket().shopName }}</p>
        <p>Tickets ({{ calculatedTotalQuantity() }})</p>
      </div>
      <div class="amount">
        <p>
          Date <strong>{{ formatDay(ticket().date) }}</strong>
        </p>
        @if (statusText(); as status) {
          <p [class.is-valid]="status === 'pages.tickets.validToday'">{{ status | translate }}</p>
        }
      </div>
    </div>
  `,
  styleUrl: '../../market/market-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCardComponent {
  readonly ticket = input.required<PurchasedTicket>();
  /** The key of a text. */
  readonly statusText = input('');

  private readonly dialog = inject(MatDialog);
  protected readonly formatDay = formatDay;
  /**
   * Adds up the quantities of all types, so 2 adults and 1 child show as 3. An entry without types
   * shows 0.
   */
  protected readonly calculatedTotalQuantity = computed(() =>
    (this.ticket().ticketTypes ?? []).reduce((total, { quantity }) => total + quantity, 0),
  );

  protected openDetailsDialog(): void {
    // The dialog gets the plain values of this moment, not the signals, so later changes of the
    // inputs do not reach an open dialog.
    this.dialog.open(TicketDetailsDialogComponent, {
      panelClass: ['ticket-details-dialog-container', 'dialog-narrow'],
      data: { ticket: this.ticket(), statusText: this.statusText() },
    });
  }
}
