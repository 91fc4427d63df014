/*
 * Feeds the bar with its left and right items from the store and handles a press on the logo
 * between navigation and side menu. Which of the two happens depends on the modules of the store;
 * the logo's active state depends on the URL alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { WINDOW } from '@core/services/window';
import { toggleSidenav } from '@core/store/global/global.actions';
import {
  selectMobileLeftNavBar,
  selectMobileRightNavBar,
  selectModules,
} from '@core/store/global/global.selectors';
import { Module } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCurrentUrl } from '../../page-state';
import { ArrowKeysDirective } from '../arrow-keys.directive';
import { MobileMenuItemComponent } from '../mobile-menu-item/mobile-menu-item.component';

/** The bar at the bottom of small screens. */
@Component({
  selector: 'app-mobile-menu',
  imports: [ArrowKeysDirective, MobileMenuItemComponent, TranslatePipe],
  templateUrl: './mobile-menu.component.html',
  styleUrl: './mobile-menu.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileMenuComponent {
  readonly keyboardIsOpen = input(false);

  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly window = inject(WINDOW);
  private readonly url = injectCurrentUrl();
  private readonly modules = this.store.selectSignal(selectModules);

  protected readonly left = this.store.selectSignal(selectMobileLeftNavBar);
  protected readonly right = this.store.selectSignal(selectMobileRightNavBar);
  protected readonly isLogoActive = computed(() => this.url().includes('/resources'));

  /**
   * With the card module the logo leads to /resources; without it, or while the modules are not
   * there yet, it toggles the side navigation instead.
   */
  protected async handleMobileMenuLogoClick(): Promise<void> {
    if (!this.modules()?.includes(Module.CARD)) {
      this.store.dispatch(toggleSidenav());
      return;
    }
    // A rejected navigation becomes false, so errors and refusals share one path and no rejection
    // escapes the click handler.
    const succeeded = await this.router.navigateByUrl('/resources').catch(() => false);
    // The window event goes out only after the navigation has settled, and for any result other
    // than false.
    if (succeeded === false) console.error('Navigation to /resources failed');
    else this.window.dispatchEvent(new Event('toolbarRouteChange'));
  }
}
