import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { ShopLikesService } from '@core/services/market/shop-likes.service';
import { TovantaBusinessService } from '@core/services/market/tovanta-business.service';
import { siteAddress } from '@core/services/web-address';
import type { Business } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type LoadSource, LoadStateComponent } from '@shared/load-state/load-state.component';
import { map } from 'rxjs';
import { BusinessLikeButtonComponent } from '../business-like-button.component';
import { BusinessPictureComponent } from '../business-picture.component';
import { BusinessShareButtonComponent } from '../business-share-button.component';
import { injectOpenStatus } from '../open-status';
import { formatBusinessAddress, googleMapsSearchUrl } from '../share-business';
import { openingWeekOf } from './business-week';

/** Everything about one shop. */
@Component({
  selector: 'app-business-detail',
  imports: [
    BusinessLikeButtonComponent,
    BusinessPictureComponent,
    BusinessShareButtonComponent,
    LoadStateComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './business-detail.component.html',
  styleUrl: './business-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessDetailComponent {
  private readonly service = inject(TovantaBusinessService);
  /** The ids of the vendor and of the shop, joined by a hyphen. */
  private readonly id = toSignal(
    inject(ActivatedRoute).paramMap.pipe(map((parameters) => parameters.get('id') ?? '')),
    { requireSync: true },
  );
  private readonly language = inject(TranslateService).currentLang;

  protected readonly likes = inject(ShopLikesService);
  private readonly load = rxResource({
    params: () => ({ id: this.id(), language: this.language() }),
    stream: ({ params: { id } }) => {
      const [vendorId, businessId] = id.split('-');
      return this.service.getShopById(vendorId, businessId);
    },
  });
  /** Stays on the page until the same shop has come in another language. */
  protected readonly business = linkedSignal<{ id: string; latest?: Business }, Business | undefined>({
    source: () => ({ id: this.id(), latest: this.load.hasValue() ? this.load.value() : undefined }),
    computation: ({ id, latest }, previous) =>
      latest ?? (previous?.source.id === id ? previous.value : undefined),
  });
  protected readonly source: LoadSource = {
    isLoading: () => this.load.isLoading(),
    hasValue: () => !!this.business(),
    error: () => this.load.error(),
    reload: () => this.load.reload(),
  };

  protected readonly status = injectOpenStatus(this.business);
  protected readonly formattedBusinessHours = computed(() => {
    const business = this.business();
    return business ? openingWeekOf(business) : [];
  });
  protected readonly today = computed(() => {
    const day = this.formattedBusinessHours().find(({ isToday }) => isToday);
    return day?.isClosed ? undefined : day?.slots;
  });
  protected readonly isHoursExpanded = signal(false);

  protected readonly website = computed(() => siteAddress(this.business()?.website));
  protected readonly hasContactInfo = computed(() => {
    const { phone, email } = this.business()?.contact ?? {};
    return !!(phone || email || this.website());
  });
  protected readonly address = computed(() => formatBusinessAddress(this.business()?.address));
  protected readonly mapUrl = computed(() => googleMapsSearchUrl(this.address()));
}
