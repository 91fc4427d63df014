import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { DonationsService } from '@core/services/market/donations.service';
import { cartClear } from '@core/store/cart/cart.actions';
import { donationsCartClearCart } from '@core/store/donations/donations.actions';
import type { Donation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { TabNavigationComponent } from '@shared/tab-navigation/tab-navigation.component';
import { DonationCardComponent } from '../card/donation-card.component';

/** What the citizen has given. Each visit begins with an empty cart. */
@Component({
  selector: 'app-user-donations',
  imports: [
    DonationCardComponent,
    LoadStateComponent,
    StickyBarDirective,
    TabNavigationComponent,
    TranslatePipe,
  ],
  template: `
    <div class="page">
      <app-tab-navigation />
      <app-load-state
        emptyIcon="icon-favorite"
        [source]="history"
        [empty]="!userDonations().length"
        [emptyText]="'pages.user-donations.noDonations' | translate"
      >
        <ul class="cards">
          @for (donation of userDonations(); track $index) {
            <li><app-donation-card [donation]="donation" (primaryAction)="donateAgain($event)" /></li>
          }
        </ul>
      </app-load-state>
    </div>

    <footer appStickyBar class="page-foot">
      <button type="button" class="nuvik-button" (click)="trackDonateClick()">
        {{ 'pages.user-donations.addDonation' | translate }}
      </button>
    </footer>
  `,
  styleUrl: '../../market/market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDonationsComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly service = inject(DonationsService);

  protected readonly history = rxResource({
    params: injectEdition(),
    stream: () => this.service.getUserDonations(),
  });
  protected readonly userDonations = computed(() => (this.history.hasValue() ? this.history.value() : []));

  constructor() {
    this.store.dispatch(donationsCartClearCart());
  }

  protected donateAgain(donation: Donation): void {
    void this.router.navigate(['/donations/amount', donation._id], { state: { organization: donation } });
  }

  protected trackDonateClick(): void {
    this.store.dispatch(cartClear());
    void this.router.navigateByUrl('/donations/category');
  }
}
