import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { GaService } from '@core/services/analytics/ga.service';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { PageOverlayService } from '@core/services/page-overlay.service';
import { injectIsPhone, injectMediaQuery } from '@core/services/screen/media-query';
import { startSwitchOrganisationAction } from '@core/store/auth/auth.actions';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import {
  refreshOrganisation,
  saveLanguage,
  setLanguage,
  toggleSidenav,
} from '@core/store/global/global.actions';
import {
  selectAvailableLanguages,
  selectDarkLogoUrl,
  selectErrors,
  selectLanguage,
  selectOrganisation,
} from '@core/store/global/global.selectors';
import { PlatformError } from '@core/store/global/global.state';
import type { Organisation, OrganisationColour } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, skip } from 'rxjs';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { toCssColour } from '../colour';
import { CityManagementComponent } from '../organisations/city-management/city-management.component';
import { CitySearchComponent } from '../organisations/city-search/city-search.component';
import { selectMyCities } from '../organisations/my-cities';
import { injectCurrentUrl, isErrorPage, pageTitleKey } from '../page-state';
import { CitySelectorDropdownComponent } from './city-selector-dropdown/city-selector-dropdown.component';
import { NotificationsWidgetComponent } from './notifications-widget/notifications-widget.component';
import { ProfileWidgetComponent } from './profile-widget/profile-widget.component';
import { ToolbarVisibilityService } from './toolbar-visibility.service';

interface PageData {
  id?: string;
  withNav?: boolean;
  targetNav?: string;
}

/** What an organisation with colours of its own gets for those it did not choose. */
const defaultColours: Required<OrganisationColour> = {
  background: '#ffffff',
  icon: '#8792a5',
  text: '#66c40b',
  name: '#000000',
  menu: '#526483',
};

@Component({
  selector: 'app-toolbar',
  imports: [
    CityManagementComponent,
    CitySearchComponent,
    CitySelectorDropdownComponent,
    FallbackImgDirective,
    NotificationsWidgetComponent,
    ProfileWidgetComponent,
    TranslatePipe,
  ],
  templateUrl: './toolbar.component.html',
  styleUrl: './toolbar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToolbarComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly analytics = inject(GaService);
  private readonly overlay = inject(PageOverlayService);
  private readonly layoutRoute = inject(ActivatedRoute);
  private readonly url = injectCurrentUrl();
  protected readonly isNarrow = injectIsPhone();
  private readonly authOrg = this.store.selectSignal(selectAuthOrg);
  private readonly errors = this.store.selectSignal(selectErrors);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly availableLanguages = this.store.selectSignal(selectAvailableLanguages);
  private readonly citySelector = viewChild<ElementRef<HTMLElement>>('citySelector');
  // By name: a query by class would bring their code in at once.
  private readonly dropdown = viewChild<CitySelectorDropdownComponent>('dropdown');
  /** What is loaded with a template is never asked for again after a failure. */
  private readonly dropdownLost = viewChild('dropdownLost');
  private readonly cityManagement = viewChild<CityManagementComponent>('cityManagement');

  /** True from the click until the dropdown, whose code comes with the first click, is there to open. */
  protected readonly opensDropdown = signal(false);
  protected readonly isVisible = toSignal(inject(ToolbarVisibilityService).visibility$, {
    requireSync: true,
  });
  protected readonly currentOrg = this.store.selectSignal(selectOrganisation);
  protected readonly organisations = this.store.selectSignal(selectMyCities);
  protected readonly productLogo = this.store.selectSignal(selectDarkLogoUrl);
  /** Where pages leave out their own title and way back: the mixin `back-bar`. */
  protected readonly smallScreenSize = injectMediaQuery('(max-width: 768px)');

  protected readonly isErrorPage = computed(() => isErrorPage(this.url()));
  protected readonly hasProfileError = computed(() => this.errors().includes(PlatformError.PROFILE));
  protected readonly otherLanguages = computed(() =>
    this.availableLanguages().filter((language) => language !== this.language()),
  );
  protected readonly page = computed((): PageData => {
    this.url();
    return this.layoutRoute.firstChild?.snapshot.data ?? {};
  });
  protected readonly showNavToolbar = computed(() => !!this.page().withNav && this.smallScreenSize());
  protected readonly titleKey = computed(() => pageTitleKey(this.page()));
  /** Without a colour record the toolbar keeps its own look. */
  protected readonly colours = computed((): OrganisationColour => {
    const { colour } = this.currentOrg();
    if (!colour) return {};
    const colourOf = (part: keyof OrganisationColour) => toCssColour(colour[part] || defaultColours[part]);
    return {
      background: colourOf('background'),
      icon: colourOf('icon'),
      text: colourOf('text'),
      name: colourOf('name'),
      menu: colourOf('menu'),
    };
  });

  constructor() {
    effect(() => {
      const dropdown = this.dropdown();
      if (!this.opensDropdown() || !(dropdown || this.dropdownLost())) return;
      if (dropdown) dropdown.show();
      else this.openCitiesDialog();
      this.opensDropdown.set(false);
    });
    // Phones show the cities in a dialog; the dropdown would not follow its button when the window grows again.
    effect(() => {
      if (this.isNarrow()) untracked(() => this.dropdown()?.hide());
    });
    // A switch blocks the page, and with it takes the focus from the selector that it began with.
    toObservable(this.overlay.isBlocked)
      .pipe(
        skip(1),
        filter((isBlocked) => !isBlocked),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.citySelector()?.nativeElement.focus());
  }

  protected onNavigationBack(): void {
    void this.router.navigateByUrl(this.page().targetNav ?? '/');
  }

  protected handleCitySelectorClick(): void {
    this.report('Click_City_Selector', 'Navigation', 'City Selector Opened');
    if (Capacitor.isNativePlatform() || this.isNarrow()) {
      this.openCitiesDialog();
      return;
    }
    this.cityManagement()?.cancelEdit();
    this.opensDropdown.set(true);
  }

  private openCitiesDialog(): void {
    openLazyDialog(
      this.injector,
      () =>
        import('../organisations/my-cities-dialog/my-cities-dialog.component').then(
          (m) => m.MyCitiesDialogComponent,
        ),
      { panelClass: ['my-cities-dialog', 'dialog-fills-phone'], autoFocus: false },
    ).subscribe();
  }

  protected handleCitySelect(organisation: Organisation): void {
    this.dropdown()?.hide();
    if (organisation.tag === this.authOrg()) return;
    this.organisationChange(organisation);
    this.cityManagement()?.disableEditMode();
  }

  protected selectLanguage(language: string): void {
    this.analytics.event('Clicks_Language_Selection', {
      event_category: 'User Preferences',
      event_label: 'Language Changed',
      value: 1,
      newLanguage: language,
    });
    const actions = [setLanguage({ language }), saveLanguage({ language }), refreshOrganisation()];
    for (const action of actions) this.store.dispatch(action);
  }

  protected toggleMenu(): void {
    this.store.dispatch(toggleSidenav());
  }

  protected handleNotificationClick(): void {
    this.report('Click_Notification_Icon', 'User Interaction', 'Notification Clicked');
    void this.router.navigateByUrl('/alerts-notifications');
  }

  private organisationChange(organisation: Organisation): void {
    this.overlay.start();
    this.store.dispatch(startSwitchOrganisationAction({ organisation }));
  }

  private report(name: string, category: string, label: string): void {
    const city = this.currentOrg().name;
    if (city) this.analytics.event(name, { event_category: category, event_label: label, value: 1, city });
  }
}
