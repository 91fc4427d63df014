import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { CollectionSignComponent } from '@features/city-info/collections';
import type { CollectionDay } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { shorten } from './collection-names';

/** What is collected on one day. */
@Component({
  selector: 'app-collection-card',
  imports: [CollectionSignComponent, RouterLink, TranslatePipe],
  templateUrl: './collection-card.component.html',
  styleUrl: './collection-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionCardComponent {
  readonly collection = input<CollectionDay>();
  readonly area = input('');
  readonly showContactLink = input(true);
  readonly backToCollectionAreaSelector = output();

  private readonly organisationName = inject(Store).selectSignal(selectOrganisationName);
  private readonly report = injectReport('Collection');

  protected readonly collects = computed(() => shorten(this.collection()?.collects ?? []));
  /** With many collections on one day, the last place tells how many more there are. */
  protected readonly remainingCollections = computed(
    () => (this.collection()?.collects?.length ?? 0) - this.collects().length,
  );

  protected onSeeCollectionClick(): void {
    const isKnown = this.area() && this.organisationName();
    this.report('see_collection_clicked', isKnown ? `See Collection for ${this.area()}` : 'No city/area');
  }
}
