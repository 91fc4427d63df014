import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent, type LoadSource } from '@shared/load-state/load-state.component';
import { CartBarComponent } from './cart-bar.component';

/** The first step of a purchase: around the offers to choose from, the way back and the way to the cart. */
@Component({
  selector: 'app-market-offers',
  imports: [CartBarComponent, LoadStateComponent, RouterLink, TranslatePipe],
  template: `
    <div class="page">
      <a class="page__back page__back--wide" [routerLink]="home()">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ homeName() }}
      </a>
      <h1 class="page__title">{{ heading() }}</h1>
      <app-load-state
        [emptyIcon]="emptyIcon()"
        [source]="source()"
        [empty]="empty()"
        [emptyText]="emptyText()"
      >
        <ul class="cards">
          <ng-content />
        </ul>
      </app-load-state>
      @if (cart().error()) {
        <app-load-state [source]="cart()" [errorText]="'pages.market.cartError' | translate" />
      }
    </div>
    <app-cart-bar [subtotal]="subtotal()" [isEmpty]="isCartEmpty()" (opened)="goToCart()" />
  `,
  styleUrl: './market-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MarketOffersComponent {
  private readonly router = inject(Router);

  /** Where the citizen's donations or tickets are; the cart lies below it. */
  readonly home = input.required<string>();
  readonly homeName = input.required<string>();
  readonly heading = input.required<string>();

  readonly source = input.required<LoadSource>();
  readonly empty = input.required<boolean>();
  readonly emptyText = input.required<string>();
  readonly emptyIcon = input.required<string>();

  readonly cart = input.required<LoadSource>();
  readonly subtotal = input.required<number>();
  readonly isCartEmpty = input.required<boolean>();

  protected goToCart(): void {
    void this.router.navigateByUrl(`${this.home()}/cart`);
  }
}
