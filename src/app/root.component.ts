import { ChangeDetectionStrategy, Component, computed, inject, Injector, type OnInit } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { openFromOutside } from '@core/services/open-from-outside';
import { PageOverlayService } from '@core/services/page-overlay.service';
import { WINDOW } from '@core/services/window';
import { TranslatePipe } from '@ngx-translate/core';
import { belongsToBrowser, isDeepLinkUrl, isMobileDevice, processDeepLink } from './deep-links';
import { keepFocus } from './keep-focus';
import { stepBack } from './way-back';

/** A page that a link opens in another window could lead this one elsewhere; texts from outside hold such links. */
const cutWayBack = ({ target }: Event): void => {
  const link = target instanceof Element && target.closest(':is(a, area)[target]');
  if (!link) return;
  const { relList } = link as HTMLAnchorElement;
  relList.remove('opener');
  relList.add('noopener');
};

/** The second press of a double click was meant for what brought the backdrop up, which would close it again. */
const spareBackdrop = (event: MouseEvent): void => {
  const isBackdrop = event.target instanceof Element && event.target.matches('[class*=backdrop]');
  if (isBackdrop && event.detail > 1) event.stopImmediatePropagation();
};

@Component({
  selector: 'app-root',
  imports: [RouterOutlet, TranslatePipe],
  templateUrl: './root.component.html',
  styleUrl: './root.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RootComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly window = inject(WINDOW);
  /** The first page loads under the sign that came with the document. */
  protected readonly isLoadingPage = computed(() => !!this.router.currentNavigation()?.previousNavigation);
  protected readonly isBlocked = inject(PageOverlayService).isBlocked;

  constructor() {
    keepFocus();
  }

  ngOnInit(): void {
    this.window.document.addEventListener('click', cutWayBack, { capture: true });
    this.window.document.addEventListener('click', spareBackdrop, { capture: true });
    if (Capacitor.isNativePlatform()) void this.listenToDeepLinks();
    else this.offerPhoneApp();
  }

  /** Until its first page shows, the program waits under the sign that came with the document. */
  protected endStart(): void {
    this.window.document.getElementById('start')?.remove();
  }

  private async listenToDeepLinks(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.addListener('appUrlOpen', ({ url }) => this.openLink(url));
    await App.addListener('appRestoredResult', ({ data }) => {
      if (typeof data?.url === 'string') this.openLink(data.url);
    });
    if (Capacitor.getPlatform() === 'android') {
      await App.addListener('backButton', ({ canGoBack }) => {
        const { document, history } = this.window;
        if (stepBack(document)) return;
        if (this.router.url.includes('login') || !canGoBack) void App.exitApp();
        // A dialog that has to be answered keeps its page.
        else if (!document.querySelector('.cdk-overlay-backdrop')) history.back();
      });
    }
  }

  private openLink(url: string): void {
    const { path, fullPath } = processDeepLink(url);
    if (!path) return console.warn('The link names no page');
    openFromOutside(this.injector, `/${fullPath}`).catch((error: unknown) => console.error(error));
  }

  private offerPhoneApp(): void {
    const { href } = this.window.location;
    if (!isMobileDevice(this.window.navigator.userAgent) || !isDeepLinkUrl(href)) return;
    if (belongsToBrowser(new URL(href))) return;
    void this.router.navigate(['/redirect', processDeepLink(href).fullPath].filter(Boolean));
  }
}
