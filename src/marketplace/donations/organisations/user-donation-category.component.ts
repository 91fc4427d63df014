import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { DonationsService } from '@core/services/market/donations.service';
import { selectCartItems } from '@core/store/cart/cart.selectors';
import type { DonationOrganisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { CartBarComponent } from '../../market/cart-bar.component';
import { MarketOfferComponent } from '../../market/market-offer.component';
import { round2 } from '../../market/market-rules';
import { injectDonationReads } from '../donation-cart';

/** The organisations that accept donations. */
@Component({
  selector: 'app-user-donation-category',
  imports: [CartBarComponent, LoadStateComponent, MarketOfferComponent, RouterLink, TranslatePipe],
  template: `
    <div class="page">
      <a class="page__back page__back--wide" routerLink="/donations">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ 'pages.donations.myDonations' | translate }}
      </a>
      <h1 class="page__title">{{ 'pages.donations.donationList' | translate }}</h1>
      <app-load-state
        emptyIcon="icon-favorite"
        [source]="load"
        [empty]="!organizations().length"
        [emptyText]="'pages.user-donations.noCategories' | translate"
      >
        <ul class="cards">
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
        </ul>
      </app-load-state>
      @if (cart.error()) {
        <app-load-state [source]="cart" [errorText]="'pages.market.cartError' | translate" />
      }
    </div>
    <app-cart-bar [subtotal]="subtotal()" [isEmpty]="!subtotal()" (opened)="goToCart()" />
  `,
  styleUrl: '../../market/market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserDonationCategoryComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly reads = injectDonationReads();
  private readonly cartItems = this.store.selectSignal(selectCartItems);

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

  protected goToCart(): void {
    void this.router.navigateByUrl('/donations/cart');
  }
}
