import { ChangeDetectionStrategy, Component, computed, inject, Injector, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { injectReport } from '@core/services/analytics/report';
import { GeolocationService } from '@core/services/location/location.services';
import { selectAuthOrg, selectIsAuthenticated } from '@core/store/auth/auth.selectors';
import {
  selectAvailableAuthProviders,
  selectModules,
  selectOrganisation,
  selectOrganisationConfiguration,
} from '@core/store/global/global.selectors';
import { updateUserGeolocation } from '@core/store/user/user.actions';
import { openAccountLink } from '@features/auth/linked-accounts';
import { LinkedAccountState, Module } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { InfoBannerComponent } from '@shared/banners/info-banner/info-banner.component';
import { LostPartComponent } from '@shared/load-state/lost-part.component';
import { distinctUntilChanged, filter, mergeMap, switchMap, timer } from 'rxjs';
import { DiscoverCityWidgetComponent } from '../businesses/discover-city-widget.component';
import { CollectionsWidgetComponent } from '../collections/collections-widget.component';
import { HomeCtaComponent } from '../cta/home-cta.component';
import { EventsWidgetComponent } from '../events/events-widget.component';
import { NewsWidgetComponent } from '../news/news-widget.component';
import { ServiceStateWidgetComponent } from '../services/service-state-widget.component';

/** What a citizen sees first: the town's own calls to action and what is new in its modules. */
@Component({
  selector: 'app-page-home',
  imports: [
    CollectionsWidgetComponent,
    DiscoverCityWidgetComponent,
    EventsWidgetComponent,
    HomeCtaComponent,
    InfoBannerComponent,
    LostPartComponent,
    NewsWidgetComponent,
    ServiceStateWidgetComponent,
    TranslatePipe,
  ],
  templateUrl: './page-home.component.html',
  styleUrl: './page-home.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageHomeComponent {
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly geolocation = inject(GeolocationService);
  private readonly modulesList = this.store.selectSignal(selectModules);
  private readonly providers = this.store.selectSignal(selectAvailableAuthProviders);

  protected readonly organisation = this.store.selectSignal(selectOrganisation);
  protected readonly configuration = this.store.selectSignal(selectOrganisationConfiguration);
  protected readonly Module = Module;
  protected readonly cta = computed(() => {
    const cta = this.configuration()?.welcomePage?.cta;
    return cta?.slides?.length ? cta : undefined;
  });

  protected readonly ssoProvider = computed(() => {
    const { tag } = this.organisation();
    return tag ? this.providers()?.find(({ organisation }) => organisation === tag) : undefined;
  });
  protected readonly isExpired = computed(() => this.ssoProvider()?.state === LinkedAccountState.Expired);
  /** A closed banner comes back with the next news about the organisation or its providers. */
  protected readonly showLinkAccountBanner = linkedSignal({
    source: () => ({ organisation: this.organisation(), provider: this.ssoProvider() }),
    computation: ({ provider }) => !!provider && provider.state !== LinkedAccountState.Linked,
  });

  constructor() {
    this.reportVisits();
    this.refreshPosition();
  }

  protected displayModule(module: Module): boolean {
    return !!this.modulesList()?.includes(module);
  }

  protected openDialog(): void {
    openAccountLink(this.injector, { ...this.ssoProvider() }).subscribe();
  }

  /** Once for each organisation that the page shows. */
  private reportVisits(): void {
    const report = injectReport('Visit');
    const town = this.store.selectSignal(selectAuthOrg);
    this.store
      .select(selectOrganisation)
      .pipe(
        // The configuration may bring the name before the record comes, and a host's own town may come before both.
        filter(({ name, tag }) => !!name && tag === town()),
        distinctUntilChanged((before, now) => before.tag === now.tag),
        takeUntilDestroyed(),
      )
      .subscribe(() => report('Visit_Home_Page', 'Home Page visit'));
  }

  /** Shops are listed by their distance. The question for the permission leaves the page a moment to settle. */
  private refreshPosition(): void {
    this.store
      .select(selectModules)
      .pipe(
        filter((modules) => !!modules?.includes(Module.DISCOVER_MY_CITY)),
        switchMap(() => this.store.select(selectIsAuthenticated)),
        filter(Boolean),
        takeUntilDestroyed(),
        // Goes on when the citizen has left the page meanwhile.
        mergeMap(() => timer(2000)),
        mergeMap(() => this.geolocation.getCurrentPosition()),
      )
      .subscribe((location) => {
        if (location) this.store.dispatch(updateUserGeolocation({ location }));
      });
  }
}
