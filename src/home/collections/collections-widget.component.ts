import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { CollectionsService } from '@core/services/collections/collections.service';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { updateAreasPreferences } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import {
  CollectionAreaSelectorComponent,
  injectCollectionAreas,
  notSelected,
} from '@features/city-info/collections';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';
import { CollectionCardComponent } from './collection-card.component';
import { CollectionsCarouselComponent } from './collections-carousel.component';

/** The next waste collections where the citizen lives. */
@Component({
  selector: 'app-collections-widget',
  imports: [
    CollectionAreaSelectorComponent,
    CollectionCardComponent,
    CollectionsCarouselComponent,
    LoadStateComponent,
    TranslatePipe,
    WidgetHeadingComponent,
  ],
  template: `
    <app-widget-heading route="/collections">
      {{ 'components.collections.collection-card.title' | translate }}
    </app-widget-heading>
    @if (showAreaSelector()) {
      <app-collection-area-selector [areaOptions]="areas.options()" (areaChange)="choose($event)" />
    } @else {
      <app-load-state [source]="load">
        @if (collections().length) {
          <app-collections-carousel
            [collections]="collections()"
            [selectedArea]="area()?.name ?? ''"
            (backToCollectionAreaSelector)="isChoosing.set(true)"
          />
        } @else {
          <app-collection-card
            [area]="area()?.name ?? ''"
            (backToCollectionAreaSelector)="isChoosing.set(true)"
          />
        }
      </app-load-state>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionsWidgetComponent {
  private readonly store = inject(Store);
  private readonly service = inject(CollectionsService);
  private readonly language = inject(TranslateService).currentLang;
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly isReady = computed(() => !!this.organisationTag() && !!this.profile());

  protected readonly areas = injectCollectionAreas();
  /** Where there is one area only, everybody lives in it. */
  private readonly onlyArea = computed(() => {
    const areas = this.areas.areas();
    return areas.length === 1 ? areas[0] : undefined;
  });
  protected readonly area = computed(() => this.onlyArea() ?? this.areas.preferred());
  protected readonly isChoosing = linkedSignal({ source: this.organisationTag, computation: () => false });
  protected readonly showAreaSelector = computed(
    () => this.isReady() && (this.isChoosing() || !(this.area() || this.areas.isAwaited())),
  );

  private readonly areaId = computed(() => this.area()?.id);
  protected readonly load = rxResource({
    params: () => {
      const [area, language] = [this.areaId(), this.language()];
      return this.isReady() && area && language ? { area, language } : undefined;
    },
    stream: ({ params: { area } }) => this.service.getNextCollections(area),
  });
  protected readonly collections = computed(() => (this.load.hasValue() ? this.load.value() : []));

  constructor() {
    effect(() => {
      const only = this.onlyArea();
      if (only && this.isReady() && this.areas.preferred() !== only)
        this.store.dispatch(updateAreasPreferences({ areaId: only.id }));
    });
  }

  protected choose(area: string): void {
    const isNone = area === notSelected;
    this.isChoosing.set(isNone && !this.onlyArea());
    if (isNone ? this.areas.preferred() : area !== this.areas.preferred()?.id)
      this.areas.choose(isNone ? this.onlyArea()?.id : area);
  }
}
