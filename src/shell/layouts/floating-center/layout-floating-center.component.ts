/*
 * Decides what surrounds the routed page: whether the language button and the footer show, and
 * which language the button offers. The route's data are read once, at creation, while the
 * languages and the screen size are read inside computed values. A choice of language goes out as
 * a store action; the translation service is only read here.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { ScreenSizeService } from '@core/services/screen/screen-size.service';
import { setLanguage } from '@core/store/global/global.actions';
import { selectGlobalLangs } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { PrivacyPoliciesComponent } from '../../footer/privacy-policies/privacy-policies.component';

/** The frame of the pages that a visitor sees before signing in. */
@Component({
  selector: 'app-layout-floating-center',
  imports: [PrivacyPoliciesComponent, RouterOutlet],
  templateUrl: './layout-floating-center.component.html',
  styleUrl: './layout-floating-center.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutFloatingCenterComponent {
  private readonly store = inject(Store);
  private readonly screen = inject(ScreenSizeService);
  /**
   * A snapshot does not follow later changes, so both flags taken from it describe the route as it
   * was when the component was created.
   */
  private readonly routeData = inject(ActivatedRoute).snapshot.data;
  private readonly languages = this.store.selectSignal(selectGlobalLangs);
  private readonly translate = inject(TranslateService);

  /**
   * Tells the native app from the browser, not small from large: a phone's browser also answers
   * 'web' and gives false.
   */
  protected readonly isMobile = Capacitor.getPlatform() !== 'web';
  protected readonly hideLangButton = !!this.routeData['hideLangButton'];
  /**
   * With ['fr', 'en'] and 'fr' current this gives 'en'; undefined when the list holds no other
   * language.
   */
  protected readonly langToggle = computed(() =>
    this.languages().find((language) => language !== this.translate.currentLang()),
  );
  /**
   * Only a literal true hides the footer through the route, whereas any truthy value sets
   * hideLangButton.
   */
  protected readonly showFooter = computed(
    () =>
      this.routeData['hideFooter'] !== true &&
      this.screen.currentScreenSize() !== 'XSmall' &&
      !this.screen.isValidSmallScreen(),
  );

  protected changeLanguage(language: string): void {
    this.store.dispatch(setLanguage({ language }));
  }
}
