import { CdkScrollable } from '@angular/cdk/scrolling';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatSidenav, MatSidenavContainer, MatSidenavContent } from '@angular/material/sidenav';
import { NavigationEnd, NavigationSkipped, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { PushNotificationService } from '@core/services/push/push-notification.service';
import { injectIsPhone } from '@core/services/screen/media-query';
import {
  closeSidenav,
  getNavigationError,
  getOrganisationConfigurationError,
} from '@core/store/global/global.actions';
import {
  selectErrors,
  selectLanguage,
  selectOrganisationFailed,
  selectOrganisationConfiguration,
  selectSidenav,
} from '@core/store/global/global.selectors';
import { PlatformError } from '@core/store/global/global.state';
import { selectNotificationsLoaded } from '@core/store/notifications/notifications.selectors';
import { getProfileError } from '@core/store/user/user.actions';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadAgainComponent } from '@shared/load-state/load-again.component';
import { LostPartComponent } from '@shared/load-state/lost-part.component';
import {
  asyncScheduler,
  filter,
  map,
  merge,
  type Observable,
  observeOn,
  race,
  skip,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { FrenchCharterBannerComponent } from '../../banners/french-charter-banner/french-charter-banner.component';
import { NotificationBannerComponent } from '../../banners/notification-banner/notification-banner.component';
import { toCssColour } from '../../colour';
import { PrivacyPoliciesComponent } from '../../footer/privacy-policies/privacy-policies.component';
import { MobileMenuComponent } from '../../menus/mobile-menu/mobile-menu.component';
import { MenuComponent } from '../../menus/side-menu/menu.component';
import { followOtherTabs } from '../../organisations/follow-other-tabs';
import { injectCurrentUrl, isErrorPage } from '../../page-state';
import { ToolbarComponent } from '../../toolbar/toolbar.component';
import { ToolbarVisibilityService } from '../../toolbar/toolbar-visibility.service';
import { rememberScroll } from './scroll-memory';

/** Pages that embed another site, which scrolls by itself and has a footer of its own. */
const iframeUrls = ['/consultations', '/calendar'];

/** How long a page may wait for what stands above it, in milliseconds: in all, and for the notices alone. */
const patience = { frame: 5000, notices: 1500 };

/** The frame of every signed-in page. */
@Component({
  selector: 'app-layout-classic',
  imports: [
    CdkScrollable,
    FrenchCharterBannerComponent,
    LoadAgainComponent,
    LostPartComponent,
    MatSidenav,
    MatSidenavContainer,
    MatSidenavContent,
    MenuComponent,
    MobileMenuComponent,
    NotificationBannerComponent,
    PrivacyPoliciesComponent,
    RouterOutlet,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './layout-classic.component.html',
  styleUrl: './layout-classic.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutClassicComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly configuration = this.store.selectSignal(selectOrganisationConfiguration);
  private readonly url = injectCurrentUrl();
  private readonly content = viewChild.required<string, ElementRef<HTMLElement>>('content', {
    read: ElementRef,
  });

  protected readonly isMobile = Capacitor.getPlatform() !== 'web';
  protected readonly isNarrow = injectIsPhone();
  protected readonly hasNoOrganisation = this.store.selectSignal(selectOrganisationFailed);
  protected readonly sidenav = this.store.selectSignal(selectSidenav);
  protected readonly keyboardIsOpen = signal(false);
  /** The page follows its frame in a task of its own. */
  protected readonly isStanding = signal(false);

  private readonly isSettled = toSignal(
    merge(timer(patience.frame), this.bannersReady()).pipe(map(() => true)),
  );
  /** A banner that comes later would push the page down under the citizen's finger. */
  protected readonly isWaiting = computed(() => !this.isSettled() && !this.isErrorPage());

  /** On phones the menu lies over the page. */
  protected readonly isOver = computed(() => Capacitor.isNativePlatform() || this.isNarrow());
  /** A page without the toolbar lies over all but the menu: what is behind it is out of reach. */
  protected readonly isCovered = toSignal(
    inject(ToolbarVisibilityService).visibility$.pipe(map((isVisible) => !isVisible)),
    { initialValue: false },
  );
  protected readonly isErrorPage = computed(() => isErrorPage(this.url()));
  protected readonly isIframePage = computed(() => iframeUrls.includes(this.url()));
  protected readonly showFrenchLanguageCharterBanner = computed(
    () => this.language() === 'en' && !!this.configuration()?.frenchLanguageCharterBanner,
  );
  protected readonly orgColor = computed(() => toCssColour(this.configuration()?.colour || '#ffffff'));

  constructor() {
    afterNextRender(() => setTimeout(() => this.isStanding.set(true)));
    inject(PushNotificationService).initPush();
    rememberScroll(() => this.content().nativeElement);
    followOtherTabs();
    this.showErrorPageOnFailure();
    if (this.isMobile) void this.followKeyboard(inject(DestroyRef));

    // It would cover the page, also when a window gets narrow or a tablet is turned.
    effect(() => {
      if (this.isOver()) untracked(() => this.closeSidenav());
    });
    // The link that led here went with its page: the keyboard goes on at the new one.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        skip(1),
        observeOn(asyncScheduler),
        filter(() => document.activeElement === document.body),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.focusContent());
    this.router.events
      .pipe(
        // Choosing the page that is already open skips the navigation.
        filter((event) => event instanceof NavigationStart || event instanceof NavigationSkipped),
        filter(() => this.isOver()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.closeSidenav());
  }

  protected closeSidenav(): void {
    this.store.dispatch(closeSidenav());
  }

  /** The phone's way back comes as an Escape, and leaves the page when nobody takes it. */
  protected closeOnEscape(event: Event): void {
    if (event.defaultPrevented || !this.isOver() || !this.sidenav()) return;
    event.preventDefault();
    this.closeSidenav();
  }

  protected focusContent(): void {
    this.content().nativeElement.focus();
  }

  /** The configuration decides on the one, the notices on the other. */
  private bannersReady(): Observable<unknown> {
    const first = (selector: (state: object) => unknown) =>
      this.store.select(selector).pipe(filter(Boolean), take(1));
    return first(selectOrganisationConfiguration).pipe(
      switchMap(() => race(first(selectNotificationsLoaded), timer(patience.notices))),
    );
  }

  private showErrorPageOnFailure(): void {
    const failures$ = inject(Actions).pipe(
      ofType(getProfileError, getNavigationError, getOrganisationConfigurationError),
    );
    // A load may have failed while the code of this layout was still on its way.
    const earlierFailure$ = this.store.select(selectErrors).pipe(
      take(1),
      filter((errors) => errors.some((error) => error !== PlatformError.GET_CART)),
      observeOn(asyncScheduler),
    );
    merge(failures$, earlierFailure$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.router.navigateByUrl('/error'));
  }

  private async followKeyboard(destroyRef: DestroyRef): Promise<void> {
    const { Keyboard } = await import('@capacitor/keyboard');
    if (destroyRef.destroyed) return;
    destroyRef.onDestroy(() => void Keyboard.removeAllListeners());
    await Keyboard.addListener('keyboardWillShow', () => this.keyboardIsOpen.set(true));
    await Keyboard.addListener('keyboardWillHide', () => this.keyboardIsOpen.set(false));
  }
}
