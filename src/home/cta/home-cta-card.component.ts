import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import type { CarouselCtaType } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { findCard } from './cta-cards';

@Component({
  selector: 'app-home-cta-card',
  imports: [RouterLink, TranslatePipe],
  templateUrl: './home-cta-card.component.html',
  styleUrl: './home-cta-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'card()?.style' },
})
export class HomeCtaCardComponent {
  readonly ctaType = input.required<CarouselCtaType>();
  /** Its pictures come before those of the cards that wait at the side. */
  readonly isFirst = input(false);

  private readonly orgTag = inject(Store).selectSignal(selectOrganisationTag);
  private readonly report = injectReport('Navigation');

  protected readonly card = computed(() => findCard(this.ctaType(), this.orgTag()));

  protected handleClickEvent(): void {
    this.report('Click_on_CTA', `Click on ${this.ctaType()} CTA - Org: ${this.orgTag()}`);
  }
}
