import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { firstReply } from '@core/services/reply-cache';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { TabNavigationComponent } from '@features/subscriptions';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { TicketCardComponent } from '../card/ticket-card.component';
import { TicketsService } from '../tickets.service';
import { getStatusText, sortTickets } from './sort-tickets';

/** The tickets that the citizen has bought. */
@Component({
  selector: 'app-tickets',
  imports: [LoadStateComponent, RouterLink, TabNavigationComponent, TicketCardComponent, TranslatePipe],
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

    <footer class="page-foot">
      <a class="nuvik-button" routerLink="/tickets/category">{{ 'pages.tickets.buyButton' | translate }}</a>
    </footer>
  `,
  styleUrl: '../../market/market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketsComponent {
  private readonly store = inject(Store);
  private readonly service = inject(TicketsService);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly town = this.store.selectSignal(selectOrganisationTag);

  protected readonly load = rxResource({
    params: () => ({ town: this.town(), language: this.language() }),
    stream: () => firstReply(this.service.getUserTickets()),
  });
  protected readonly tickets = computed(() => sortTickets(this.load.hasValue() ? this.load.value() : []));
  protected readonly getStatusText = getStatusText;
}
