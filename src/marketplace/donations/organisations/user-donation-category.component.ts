import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { DonationsService } from '@core/services/market/donations.service';
import { selectDonationCartItems } from '@core/store/donations/donations.selectors';
import type { DonationOrganisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { MarketOfferComponent } from '../../market/market-offer.component';
import { MarketOffersComponent } from '../../market/market-offers.component';
import { round2 } from '../../market/market-rules';
import { injectDonationReads } from '../donation-cart';

/** The organisations that accept donations. */
@Component({
  selector: 'app-user-donation-category',
  imports: [MarketOfferComponent, MarketOffersComponent, TranslatePipe],
  template: `
    <app-market-offers
      home="/donations"
      [homeName]="'pages.donations.myDonations' | translate"
      [heading]="'pages.donations.donationList' | translate"
      [source]="load"
      [empty]="!organizations().length"
      [emptyText]="'pages.user-donations.noCategories' | translate"
      emptyIcon="icon-favorite"
      [cart]="cart"
      [subtotal]="subtotal()"
      [isCartEmpty]="!subtotal()"
    >
      @for (organisation of organizations(); track organisation._id) {
        <li>
          <app-market-offer
            [name]="organisation.name"
            [icon]="organisation.icon"
            [description]="organisation.description"
            (chosen)="addDonation(organisation)"
          />
        </li>
      }
    </app-market-offers>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDonationCategoryComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly reads = injectDonationReads();
  private readonly cartItems = this.store.selectSignal(selectDonationCartItems);

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () => this.reads.readOrganisations(),
  });
  protected readonly cart = rxResource({ stream: () => this.reads.readCart() });
  protected readonly organizations = computed(() => (this.load.hasValue() ? this.load.value() : []));
  protected readonly subtotal = computed(() =>
    round2(this.cartItems().reduce((total, { cost }) => total + cost, 0)),
  );

  constructor() {
    inject(DonationsService).clearSubscriptionsFromCart();
  }

  protected addDonation(organization: DonationOrganisation): void {
    void this.router.navigate(['/donations/amount', organization._id], { state: { organization } });
  }
}
