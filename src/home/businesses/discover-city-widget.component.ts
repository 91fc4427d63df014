/*
 * Shows a small choice of the town's shops and keeps that choice in the store, so that it outlives
 * this component. A load passes its shops to remember, which picks an order once and dispatches
 * it; businesses then rebuilds the choice from the loaded shops and the stored ids. The store
 * holds ids alone, so the shop data shown comes from the latest load.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ShopLikesService } from '@core/services/market/shop-likes.service';
import { TovantaBusinessService } from '@core/services/market/tovanta-business.service';
import { markBusinessCarouselShuffle } from '@core/store/shops/shops.actions';
import { selectBusinessCarouselShuffle, selectBusinessOrder } from '@core/store/shops/shops.selectors';
import type { Business } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { tap } from 'rxjs';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';
import { BusinessCardComponent } from './business-card.component';
import { DragCarouselComponent } from './drag-carousel.component';
import { pickShops, recallShops } from './shop-pick';

/** Three local shops, the same ones until the program starts anew. */
@Component({
  selector: 'app-discover-city-widget',
  imports: [
    BusinessCardComponent,
    DragCarouselComponent,
    LoadStateComponent,
    TranslatePipe,
    WidgetHeadingComponent,
  ],
  template: `
    <app-widget-heading
      route="/businesses"
      [subtitle]="'components.discover-city.widget.header.subtitle' | translate"
    >
      {{ 'components.discover-city.widget.header.title' | translate }}
    </app-widget-heading>
    <app-load-state [source]="load">
      <ng-template #card let-business>
        <app-business-card
          [business]="business"
          [isLiked]="likes.isLiked(business._id)"
          (likeClick)="likes.toggle($event)"
        />
      </ng-template>
      <app-drag-carousel [items]="businesses()" [itemTemplate]="card" />
    </app-load-state>
  `,
  // What the cards take: the sections below stay out of the first view while they load.
  styles: `
    :host {
      --wait-height: 268px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DiscoverCityWidgetComponent {
  private readonly store = inject(Store);
  private readonly service = inject(TovantaBusinessService);
  private readonly isShuffled = this.store.selectSignal(selectBusinessCarouselShuffle);
  private readonly order = this.store.selectSignal(selectBusinessOrder);

  protected readonly likes = inject(ShopLikesService);
  /**
   * Loads again whenever the edition changes. The choice is made from up to 100 shops, and tap
   * records it before the resource has its value, so the order is known when businesses is
   * computed.
   */
  protected readonly load = rxResource({
    params: injectEdition(),
    stream: ({ params: { town } }) =>
      this.service
        .getShopsByOrganisation(town, { onHomepage: true, digest: true, limit: 100 })
        .pipe(tap((shops) => this.remember(shops))),
  });
  /**
   * Reading value() of a failed resource throws, hence the question first.
   */
  protected readonly businesses = computed(() =>
    this.load.hasValue() ? recallShops(this.load.value(), this.order()) : [],
  );

  private remember(shops: Business[]): void {
    // A choice already made is kept on later loads. An empty answer is not recorded either: it
    // would set the flag with no ids and keep a later, filled answer from being picked from.
    if (this.isShuffled() || !shops.length) return;
    const order = pickShops(shops).map(({ _id }) => _id);
    this.store.dispatch(markBusinessCarouselShuffle({ isShuffled: true, order }));
  }
}
