import { APP_BASE_HREF, DOCUMENT, PathLocationStrategy, PlatformLocation } from '@angular/common';
import { afterEveryRender, inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { WINDOW } from '@core/services/window';

/** What the citizen goes back from before he leaves the page. */
const steps = [
  'mat-dialog-container',
  'mat-bottom-sheet-container',
  'mat-datepicker-content',
  'app-bottom-sheet-v2 [aria-modal]',
  '.mat-drawer-backdrop.mat-drawer-shown',
  'main [data-back]',
].join();

/** What lies over the page closes on Escape, where it may be closed, and tells so by taking the key for itself. */
const pressEscape = ({ activeElement, body }: Document): boolean =>
  !(activeElement ?? body).dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true, cancelable: true }),
  );

/**
 * Goes one step back within the page: by the button `data-back` of what lies on top, else by closing it. Answers
 * whether there was a way.
 */
export const stepBack = (page: Document): boolean => {
  const onTop = [...page.querySelectorAll('.cdk-overlay-pane:not(:empty)')].at(-1);
  const button =
    onTop?.querySelector<HTMLElement>('[data-back]') ??
    onTop?.querySelector<HTMLElement>('app-dialog-title button');
  if (!button && pressEscape(page)) return true;
  // Of two steps into a page, the last one has the last button.
  const pressed =
    button ?? (onTop ? undefined : [...page.querySelectorAll<HTMLElement>('main [data-back]')].at(-1));
  pressed?.click();
  return !!pressed;
};

/**
 * A page with a step to go back from gets a second entry in the browser's history. The way back leads from there to
 * the first one, of which the router never hears, and not off the page. The second entry stays until the next page
 * takes its place: a script that goes back by itself would stop whatever the browser is just loading.
 */
@Injectable()
export class StepwiseHistory extends PathLocationStrategy {
  private readonly page = inject(DOCUMENT);
  private readonly history = inject(WINDOW).history;
  private readonly injector = inject(Injector);
  private address = this.path(true);
  /** The browser is on its way from the first entry to the second. */
  private isReturning = false;

  constructor() {
    super(inject(PlatformLocation), inject(APP_BASE_HREF, { optional: true }) ?? undefined);
    // The phone apps have a way back of their own.
    if (!Capacitor.isNativePlatform()) afterEveryRender(() => this.followPage());
  }

  override pushState(...entry: Parameters<PathLocationStrategy['pushState']>): void {
    if (this.isOnStep()) super.replaceState(...entry);
    else super.pushState(...entry);
    this.arrive();
  }

  override replaceState(state: unknown, ...entry: [string, string, string]): void {
    const wasOnStep = this.isOnStep();
    super.replaceState(state, ...entry);
    // The router hands on what it once read, maybe from the other entry.
    const isStep = wasOnStep && this.path(true) === this.address;
    if (isStep !== this.isOnStep()) this.mark('replaceState', isStep);
    this.arrive();
  }

  override onPopState(listener: Parameters<PathLocationStrategy['onPopState']>[0]): void {
    super.onPopState((event) => {
      // A link within the page tells of itself here, too, but of no state.
      const isWithinPage = !!event.state && this.path(true) === this.address;
      const wasReturning = this.isReturning;
      this.arrive();
      if (!isWithinPage) return listener(event);
      if (this.isOnStep()) {
        if (wasReturning) stepBack(this.page);
      } else if (this.hasStep()) {
        // A new second entry would count as made without the citizen, and be skipped.
        this.isReturning = true;
        this.history.forward();
      } else this.history.back();
    });
  }

  private arrive(): void {
    this.address = this.path(true);
    this.isReturning = false;
  }

  private followPage(): void {
    if (this.isReturning || this.isOnStep() || !this.hasStep()) return;
    const router = this.injector.get(Router);
    // The next page is about to write its own entry.
    if (!router.navigated || router.currentNavigation()) return;
    this.mark('pushState', true);
  }

  private hasStep(): boolean {
    return !!this.page.querySelector(steps);
  }

  private isOnStep(): boolean {
    return !!(this.history.state as { isStep?: boolean } | null)?.isStep;
  }

  private mark(write: 'pushState' | 'replaceState', isStep: boolean): void {
    this.history[write]({ ...this.history.state, isStep }, '');
  }
}
