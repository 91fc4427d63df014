/*
 * Shows the tabs whose modules the organisation has, and leads away from a tab's page that it
 * lacks. The modules in the store narrow the fixed tab list to `filteredTabs`, which feeds the
 * bar, the heading and an effect. The effect hands the remaining routes to `redirectFrom` and
 * navigates to what that answers. With fewer than two tabs the bar is left out and the heading
 * becomes visible.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { Router, RouterLink, RouterLinkActive } from '@angular/router';
import { selectModules, selectNavLoading } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationTabService } from './navigation-tab.service';

/** Where to go instead of a page that the organisation does not have; nothing when the page may stay. */
export const redirectFrom = (
  url: string,
  available: readonly string[],
  all: readonly string[],
): string | undefined => {
  // Query and fragment do not count: '/donations#top' is compared as '/donations'.
  const path = url.split(/[?#]/)[0];
  // Compares beginnings, so that '/tickets/cart' belongs to '/tickets'.
  const isWithin = (routes: readonly string[]) => routes.some((route) => path.startsWith(route));
  if (isWithin(available)) return undefined;
  // A single remaining tab is the target even from an address outside all tabs; with none or
  // several left, such an address stays.
  if (available.length === 1) return available[0];
  return isWithin(all) ? (available[0] ?? '/') : undefined;
};

@Component({
  selector: 'app-tab-navigation',
  imports: [RouterLink, RouterLinkActive, TranslatePipe],
  template: `
    @let tabs = filteredTabs();
    <h1 class="page__title" [class.visually-hidden]="tabs.length > 1">{{ headingText() | translate }}</h1>
    @if (tabs.length > 1) {
      <nav class="segments" [attr.aria-label]="'user-subscriptions.tabs' | translate">
        @for (tab of tabs; track tab.id) {
          <a
            class="segments__part"
            routerLinkActive
            ariaCurrentWhenActive="page"
            [routerLinkActiveOptions]="{ exact: true }"
            [routerLink]="tab.route"
          >
            {{ tab.labelKey | translate }}
          </a>
        }
      </nav>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabNavigationComponent {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tabs = inject(NavigationTabService).getMainTabs();
  private readonly modules = this.store.selectSignal(selectModules);
  private readonly navLoading = this.store.selectSignal(selectNavLoading);

  /**
   * Empty as long as the modules are unknown.
   */
  protected readonly filteredTabs = computed(() =>
    this.tabs.filter(({ module }) => this.modules()?.includes(module)),
  );
  protected readonly headingText = computed(() => {
    const tabs = this.filteredTabs();
    const current = tabs.find(({ route }) => this.router.url.startsWith(route));
    return (current ?? tabs[0])?.labelKey ?? 'pages.subscriptions.title';
  });

  constructor() {
    effect(() => {
      // Before the modules are there the list is empty, and acting on it would send the citizen
      // from '/tickets' to '/'.
      if (!this.modules() || this.navLoading()) return;
      const available = this.filteredTabs();
      // Untracked, so that no signal read while navigating can start the effect again.
      untracked(() => this.leaveMissingPage(available.map(({ route }) => route)));
    });
  }

  private leaveMissingPage(available: string[]): void {
    const target = redirectFrom(
      this.router.url,
      available,
      this.tabs.map(({ route }) => route),
    );
    if (target) void this.router.navigateByUrl(target);
  }
}
