/*
 * Presents one city as a card and chooses its picture. Selection comes in through inputs and is
 * only mirrored as host classes, so the parent keeps that state and decides what a choice means.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { selectDarkLogoUrl } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { cityLabel, type MyCityEntry } from '../my-cities';

@Component({
  selector: 'app-city-card',
  imports: [FallbackImgDirective, TranslatePipe],
  templateUrl: './city-card.component.html',
  styleUrl: './city-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-selected]': 'isSelected()', '[class.is-selectable]': 'isSelectable()' },
})
export class CityCardComponent {
  readonly organisation = input.required<MyCityEntry>();
  readonly isSelected = input(false);
  readonly isSelectable = input(true);
  /**
   * Carries no value: the parent already knows which city it gave to the card.
   */
  readonly chosen = output();

  protected readonly cityLabel = cityLabel;
  private readonly productLogo = inject(Store).selectSignal(selectDarkLogoUrl);
  /**
   * Address and alternative text are chosen together, so the text always names the picture asked
   * for: 'Logo Lorimont' with a logo of its own, the product's text without.
   */
  protected readonly logo = computed(() => {
    const { logo, name } = this.organisation();
    return logo ? { src: logo, alt: `Logo ${name}` } : { src: this.productLogo(), alt: 'NUVIK Logo Ville' };
  });
}
