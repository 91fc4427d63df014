/*
 * Shows the details of one purchased ticket entry in a dialog: shop, description, day, and a table
 * of its types with a total. Everything comes from the data that TicketCardComponent passes on
 * opening, and nothing is requested here. The values are worked out once, while the component is
 * created, as that data is not replaced while the dialog is open.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import type { PurchasedTicket } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from '../../market/market-logo.component';
import { formatDay, round2 } from '../../market/market-rules';

@Component({
  selector: 'app-ticket-details-dialog',
  imports: [MarketLogoComponent, MatDialogModule, TranslatePipe],
  template: `
    <button
      type="button"
      mat-dialog-close
      class="nuvik-icon-button icon-close close"
      [aria-label]="'common.close' | translate"
    ></button>
    <header>
      <app-market-logo [icon]="ticket.icon" />
      <div>
        <h2 mat-dialog-title>{{ ticket.name }}</h2>
        <p>{{ ticket.shopName }}</p>
      </div>
    </header>

    <h3>{{ 'pages.tickets.details.info' | translate }}</h3>
    <p>{{ ticket.description || 'No description available.' }}</p>

    <h3>{{ 'pages.tickets.details.details' | translate }}</h3>
    <p>
      {{ 'pages.tickets.details.date' | translate }}: {{ formatDay(ticket.date) }}
      @if (statusText) {
        <span [class]="statusText === 'pages.tickets.validToday' ? 'is-valid' : 'is-expired'">{{
          statusText | translate
        }}</span>
      }
    </p>
    <table>
      <thead>
        <tr>
          <th>{{ 'pages.tickets.details.type' | translate }}</th>
          <th>{{ 'pages.tickets.details.quantity' | translate }}</th>
          <th>{{ 'pages.tickets.details.price' | translate }}</th>
        </tr>
      </thead>
      <tbody>
        @for (type of types; track $index) {
          <tr>
            <td>{{ type.type | translate }}</td>
            <td>{{ type.quantity }}</td>
            <td>{{ round2(type.quantity * type.price) }}$</td>
          </tr>
        }
      </tbody>
      <tfoot>
        <tr>
          <th colspan="2" scope="row">{{ 'pages.tickets.details.total' | translate }}</th>
          <td>{{ totalCost }}$</td>
        </tr>
      </tfoot>
    </table>
  `,
  styleUrl: '../../market/market-details.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketDetailsDialogComponent {
  /**
   * The type is asserted and not checked, so whoever opens the dialog has to pass both properties.
   * The fields below read it as they are initialised and must stay after it.
   */
  private readonly data = inject<{ ticket: PurchasedTicket; statusText: string }>(MAT_DIALOG_DATA);
  protected readonly ticket = this.data.ticket;
  protected readonly statusText = this.data.statusText;
  /**
   * An entry without types gives an empty table and a total of 0.
   */
  protected readonly types = this.ticket.ticketTypes ?? [];
  /**
   * Rounded once, after adding up the exact products, while each row rounds its own: 2 at 12.50
   * and 1 at 7.25 make 25 + 7.25 = 32.25.
   */
  protected readonly totalCost = round2(
    this.types.reduce((total, { quantity, price }) => total + quantity * price, 0),
  );
  protected readonly formatDay = formatDay;
  protected readonly round2 = round2;
}
