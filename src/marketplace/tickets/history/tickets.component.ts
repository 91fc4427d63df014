/*
 * Shows the tickets a citizen has bought, those for today or later above a history of past ones,
 * with a link to buy more. One request brings them all; sortTickets splits and orders them, and
 * each goes to a card along with the key of its status. The empty state appears when both lists
 * are empty, which includes a reply whose tickets all lack a readable day.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { TabNavigationComponent } from '@shared/tab-navigation/tab-navigation.component';
import { TicketCardComponent } from '../card/ticket-card.component';
import { TicketsService } from '../tickets.service';
import { getStatusText, sortTickets } from './sort-tickets';

/** The tickets that the citizen has bought. */
@Component({
  selector: 'app-tickets',
  imports: [
    LoadStateComponent,
    RouterLink,
    StickyBarDirective,
    TabNavigationComponent,
    TicketCardComponent,
    TranslatePipe,
  ],
  template: `
    <div class="page">
      <app-tab-navigation />
      <app-load-state
        emptyIcon="icon-coupon-cut"
        [source]="load"
        [empty]="!tickets().currentTickets.length && !tickets().historyTickets.length"
        [emptyText]="'pages.tickets.emptyState' | translate"
      >
        <ul class="cards">
          @for (ticket of tickets().currentTickets; track $index) {
            <li><app-ticket-card [ticket]="ticket" [statusText]="getStatusText(ticket)" /></li>
          }
        </ul>
        @if (tickets().historyTickets.length) {
          <h2>{{ 'pages.tickets.historyTitle' | translate }}</h2>
          <ul class="cards">
            @for (ticket of tickets().historyTickets; track $index) {
              <li><app-ticket-card [ticket]="ticket" [statusText]="getStatusText(ticket)" /></li>
            }
          </ul>
        }
      </app-load-state>
    </div>

    <footer appStickyBar class="page-foot">
      <a class="nuvik-button" routerLink="/tickets/category">{{ 'pages.tickets.buyButton' | translate }}</a>
    </footer>
  `,
  styleUrl: '../../market/market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketsComponent {
  private readonly service = inject(TicketsService);

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () => this.service.getUserTickets(),
  });
  /**
   * Both lists are empty until the reply is there. On 2025-03-08, tickets for the 10th, 1st, 8th
   * and 7th become current 8th, 10th and history 7th, 1st.
   */
  protected readonly tickets = computed(() => sortTickets(this.load.hasValue() ? this.load.value() : []));
  /**
   * Gives an empty key for days to come, for which the card shows no status.
   */
  protected readonly getStatusText = getStatusText;
}
