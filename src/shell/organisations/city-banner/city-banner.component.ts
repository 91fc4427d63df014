/*
 * Shows an organisation's logo and name in one row, with the product's dark logo from the store
 * when the organisation has none.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { selectDarkLogoUrl } from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';

@Component({
  selector: 'app-city-banner',
  imports: [FallbackImgDirective],
  template: `
    <span class="logo">
      <img appFallbackImg [src]="organisation().logo || productLogo()" alt="Logo ville" />
    </span>
    <span class="name">{{ organisation().name }}</span>
  `,
  styleUrl: './city-banner.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.border-bottom]': 'lastOrganisation()' },
})
export class CityBannerComponent {
  /**
   * Only these two fields are needed, so a caller may pass an object that is not a full
   * organisation.
   */
  readonly organisation = input.required<Pick<Organisation, 'name' | 'logo'>>();
  readonly lastOrganisation = input(false);

  /**
   * The template falls back with ||, so an empty logo address leads here just as a missing one
   * does.
   */
  protected readonly productLogo = inject(Store).selectSignal(selectDarkLogoUrl);
}
