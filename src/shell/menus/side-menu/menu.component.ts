/*
 * Shows the primary and secondary navigation of the store and works out which single item is
 * active for the current URL. Whether the menu is open also lives in the store: the toggle
 * dispatches an action, and the is-collapsed class follows the selected value, so no copy of that
 * state is kept here.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MatTooltip } from '@angular/material/tooltip';
import { RouterLink } from '@angular/router';
import { ChatBoxService } from '@core/services/chat/chat-box.service';
import { toggleSidenav } from '@core/store/global/global.actions';
import {
  selectNavigationPrimary,
  selectNavigationSecondary,
  selectNavLoading,
  selectSidenav,
} from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { injectCurrentUrl } from '../../page-state';
import { ArrowKeysDirective } from '../arrow-keys.directive';

/** The main navigation, as the organisation defines it. */
@Component({
  selector: 'app-menu',
  imports: [ArrowKeysDirective, MatProgressSpinner, MatTooltip, RouterLink, TranslatePipe],
  templateUrl: './menu.component.html',
  styleUrl: './menu.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-collapsed]': '!isOpen()' },
})
export class MenuComponent {
  private readonly store = inject(Store);
  private readonly chatBox = inject(ChatBoxService);
  private readonly url = injectCurrentUrl();
  private readonly translate = inject(TranslateService);

  protected readonly primary = this.store.selectSignal(selectNavigationPrimary);
  protected readonly secondary = this.store.selectSignal(selectNavigationSecondary);
  protected readonly isOpen = this.store.selectSignal(selectSidenav);
  protected readonly loading = this.store.selectSignal(selectNavLoading);
  /** Of the items that lead towards the page on screen, the one that comes closest. */
  protected readonly activePath = computed(() => {
    // Query and fragment are cut off first, or '/requests?page=2' would not equal '/requests'.
    const [page] = this.url().split(/[?#]/);
    // On '/requests/12/files' both '/requests' and '/requests/12' lead there, and the longer one
    // wins. The added slash keeps '/requests' from matching '/requests-old', and lets '/' match
    // only itself. Missing lists count as empty, and without a match the result is undefined.
    // Sorting works on the fresh array, so the store's lists keep their order.
    return [...(this.primary() ?? []), ...(this.secondary() ?? [])]
      .map(({ path }) => path)
      .filter((path) => page === path || page.startsWith(`${path}/`))
      .sort((one, other) => other.length - one.length)[0];
  });
  protected readonly isCardActive = computed(() => this.url().includes('/card'));
  /**
   * Every language other than 'fr' gets the English picture.
   */
  protected readonly logo = computed(
    () => `assets/images/nuvik-logo-text-${this.translate.currentLang() === 'fr' ? 'fr' : 'en'}.png`,
  );

  protected toggleMenu(): void {
    this.store.dispatch(toggleSidenav());
  }

  /** The link itself leads to the page that signs out. */
  protected handleLogout(): void {
    this.chatBox.handleLogout();
  }
}
