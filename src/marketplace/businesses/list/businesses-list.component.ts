import { A11yModule } from '@angular/cdk/a11y';
import { OverlayModule } from '@angular/cdk/overlay';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { rxResource, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { GeolocationService } from '@core/services/location/location.services';
import { ShopLikesService } from '@core/services/market/shop-likes.service';
import { TovantaBusinessService } from '@core/services/market/tovanta-business.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { updateUserGeolocation } from '@core/store/user/user.actions';
import { selectProfileGeolocation } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { injectFilterEntries } from '@shared/filter-select/filter-entries';
import { FilterSelectComponent, type FilterSelectData } from '@shared/filter-select/filter-select.component';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';
import { BottomSheetService } from '@shared/sheets/bottom-sheet/bottom-sheet.service';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { debounceTime, distinctUntilChanged, map, Subject } from 'rxjs';
import {
  type BusinessFilterState,
  describeChip,
  distanceOptions,
  type FilterKind,
  noFilters,
  sortOptions,
  toCategoryOption,
  toShopSearch,
} from './business-filters';
import { BusinessListCardComponent } from './business-list-card.component';
import { readShopPages } from './shop-pages';

const pageSize = 10;
/** Favourites are picked here, out of the whole directory. */
const favoritesPageSize = 100;
const filterKinds: FilterKind[] = ['categories', 'sort', 'distance'];
const filterTitles: Record<FilterKind, string> = {
  categories: 'pages.business-list.filter.category',
  sort: 'pages.business-list.filter.sortBy',
  distance: 'pages.business-list.filter.distance',
};

/** The shops of the town. */
@Component({
  selector: 'app-businesses-list',
  imports: [
    A11yModule,
    BusinessListCardComponent,
    FilterSelectComponent,
    LoadStateComponent,
    MatProgressSpinner,
    OverlayModule,
    RouterLink,
    SearchFieldComponent,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './businesses-list.component.html',
  styleUrl: './businesses-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessesListComponent {
  private readonly service = inject(TovantaBusinessService);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly sheets = inject(BottomSheetService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly position = this.store.selectSignal(selectProfileGeolocation);
  private readonly isWide = injectMediaQuery('(min-width: 769px)');
  private readonly end = viewChild<ElementRef<HTMLElement>>('end');
  private readonly more$ = new Subject<void>();

  protected readonly likes = inject(ShopLikesService);
  protected readonly filterState = signal(noFilters);
  protected readonly searchText = signal('');
  private readonly searchTerm = toSignal(
    toObservable(this.searchText).pipe(
      map((text) => text.trim()),
      debounceTime(300),
      distinctUntilChanged(),
    ),
    { initialValue: '' },
  );

  protected readonly chips = computed(() =>
    filterKinds.map((kind) => ({ kind, ...describeChip(kind, this.filterState()) })),
  );
  /** The filter whose options hang under its chip. */
  protected readonly activeDropdown = signal<FilterKind | undefined>(undefined);
  protected readonly choices = computed(() => this.choicesOf(this.activeDropdown() ?? 'categories'));

  private readonly edition = injectEdition();
  private readonly categories = injectFilterEntries(this.edition, ({ town }) =>
    this.service.getCategoriesByOrganisation(town),
  );
  private readonly isLocated = computed(() => !!this.position());
  protected readonly load = rxResource({
    params: () => {
      const edition = this.edition();
      // Distances come with the first position that is known of the citizen.
      return (
        edition && {
          ...edition,
          isLocated: this.isLocated(),
          filters: this.filterState(),
          search: this.searchTerm(),
        }
      );
    },
    stream: ({ params: { town, filters, search } }) =>
      readShopPages(
        (page) =>
          this.service.getShopsByOrganisation(town, {
            ...toShopSearch(filters),
            search,
            page,
            limit: filters.favorite ? favoritesPageSize : pageSize,
          }),
        this.more$,
        ({ _id }) => !filters.favorite || this.likes.isLiked(_id),
      ),
  });
  /** Shows in the search field. */
  protected readonly isSearching = computed(
    () => this.load.isLoading() && (!!this.searchTerm() || this.filterState() !== noFilters),
  );
  protected readonly pages = computed(() => (this.load.hasValue() ? this.load.value() : undefined));

  /** Gone once used, until the list has grown again. */
  protected readonly displayScrollToTop = linkedSignal(
    () => (this.pages()?.shops.length ?? 0) > pageSize && !this.searchTerm(),
  );

  constructor() {
    // Shops are listed by their distance.
    inject(GeolocationService)
      .getCurrentPosition()
      .subscribe((location) => {
        if (location) this.store.dispatch(updateUserGeolocation({ location }));
      });
    this.loadUntilFilled();
  }

  protected toggleFavorites(): void {
    this.filterState.update((filters) => ({ ...filters, favorite: !filters.favorite }));
  }

  protected openFilter(kind: FilterKind): void {
    if (kind === 'categories') this.categories.openWith(() => this.openFilterSheet(kind));
    else this.openFilterSheet(kind);
  }

  private openFilterSheet(kind: FilterKind): void {
    if (this.isWide()) return this.activeDropdown.set(kind);
    const sheet = this.sheets.open(FilterSelectComponent, { data: this.choicesOf(kind), snapPoints: [65] });
    const { selectionApplied, selectionReset, closed } = sheet.contentInstance;
    selectionApplied.subscribe((chosen) => this.choose(kind, chosen));
    selectionReset.subscribe(() => this.choose(kind, []));
    closed.subscribe(() => sheet.close());
  }

  private choicesOf(kind: FilterKind): FilterSelectData {
    const isCategory = kind === 'categories';
    const options = {
      categories: () => this.categories.entries().map(toCategoryOption),
      sort: () => sortOptions,
      distance: () => distanceOptions,
    }[kind]();
    const chosen = this.filterState()[kind];
    return {
      title: this.translate.instant(filterTitles[kind]),
      multiSelect: isCategory,
      options: options.map(({ value, label }, index) => ({
        value,
        label: isCategory ? label : this.translate.instant(label),
        selected: chosen.includes(value) || (!isCategory && !chosen.length && index === 0),
      })),
    };
  }

  protected choose(kind: FilterKind, chosen: string[]): void {
    this.filterState.update((filters): BusinessFilterState => ({ ...filters, [kind]: chosen }));
  }

  protected loadMore(): void {
    this.more$.next();
  }

  protected scrollToTop(): void {
    const page = this.element.nativeElement.closest('main');
    page?.focus({ preventScroll: true });
    page?.scrollTo({ top: 0, behavior: 'smooth' });
    this.displayScrollToTop.set(false);
  }

  private loadUntilFilled(): void {
    afterRenderEffect((onCleanup) => {
      const end = this.end()?.nativeElement;
      const pages = this.pages();
      if (!end || !pages || pages.isLoading || pages.hasFailed || pages.isComplete) return;
      // Watched anew after each page, the end tells at once whether it is still near.
      const watch = new IntersectionObserver(([{ isIntersecting }]) => isIntersecting && this.loadMore(), {
        root: end.closest('main'),
        rootMargin: '0px 0px 200px 0px',
      });
      watch.observe(end);
      onCleanup(() => watch.disconnect());
    });
  }
}
