/*
 * Renders one navigation item as an icon link and marks it when the current URL lies under its
 * path. The path also picks the icon: the four listed paths have their own, which can be filled,
 * and others use the class that the item brings along.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { NavigationItem } from '@models';
import { injectCurrentUrl } from '../../page-state';

const icons: Partial<Record<string, string>> = {
  '/': 'icon-home',
  '/resources': 'icon-link',
  '/requests': 'icon-alert-octagon',
  '/profile': 'icon-user-profile',
};

@Component({
  selector: 'app-mobile-menu-item',
  imports: [RouterLink],
  template: `
    <a
      role="menuitem"
      [routerLink]="item().path"
      [class]="icon() ?? 'icon ' + item().icon"
      [class.filled]="isFilled()"
      [attr.aria-label]="item().text"
      [attr.aria-current]="isRouteActive(item().path) ? 'page' : null"
    ></a>
  `,
  styleUrl: './mobile-menu-item.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileMenuItemComponent {
  readonly item = input.required<NavigationItem>();

  private readonly url = injectCurrentUrl();
  protected readonly icon = computed(() => icons[this.item().path]);
  /**
   * Items without an icon of their own are never filled, though they still get aria-current.
   */
  protected readonly isFilled = computed(() => !!this.icon() && this.isRouteActive(this.item().path));

  protected isRouteActive(path: string): boolean {
    const url = this.url();
    // Each path contains '/', so the home item needs its own test: only '' or '/' count. For the
    // others '/requests/12' activates '/requests'.
    return path === '/' ? url.length <= 1 : url.includes(path);
  }
}
