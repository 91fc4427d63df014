import { APP_BASE_HREF, DOCUMENT, PathLocationStrategy, PlatformLocation } from '@angular/common';
import { afterEveryRender, inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { WINDOW } from '@core/services/window';

/** What the citizen goes back from before he leaves the page. */
const steps = [
  'mat-dialog-container',
  'mat-bottom-sheet-container',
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

const marked = (state: unknown, isStep: boolean): object => ({ ...(state as object | null), isStep });

/**
 * While there is a step to go back from, the browser's history holds a second entry for the page. Its way back leads
 * from there to the first one, which the router never hears of, and not off the page.
 */
@Injectable()
export class StepwiseHistory extends PathLocationStrategy {
  private readonly page = inject(DOCUMENT);
  private readonly history = inject(WINDOW).history;
  private readonly injector = inject(Injector);
  /** Whether the second entry is to be there; the browser follows a moment later. After a reload it may be left. */
  private hasStep = this.isOnStep();
  private address = this.path(true);
  /** The next page came while the browser was still on its way from the second entry to the first. */
  private isOvertaken = false;

  constructor() {
    super(inject(PlatformLocation), inject(APP_BASE_HREF, { optional: true }) ?? undefined);
    afterEveryRender(() => this.followPage());
  }

  /** The next page takes the place of the second entry. */
  override pushState(state: unknown, ...entry: [string, string, string]): void {
    if (this.isOnStep()) {
      this.isOvertaken = !this.hasStep;
      super.replaceState(marked(state, false), ...entry);
    } else super.pushState(marked(state, false), ...entry);
    this.arrive();
  }

  override replaceState(state: unknown, ...entry: [string, string, string]): void {
    const wasOnStep = this.isOnStep();
    // The router hands on what it once read, maybe from the other entry.
    super.replaceState(marked(state, false), ...entry);
    if (wasOnStep && this.path(true) === this.address) this.history.replaceState(marked(state, true), '');
    else this.arrive();
  }

  override onPopState(listener: Parameters<PathLocationStrategy['onPopState']>[0]): void {
    super.onPopState((event) => {
      if (this.isOvertaken) {
        this.isOvertaken = false;
        return this.history.forward();
      }
      if (this.path(true) !== this.address) {
        this.arrive();
        return listener(event);
      }
      if (this.isOnStep()) this.hasStep = true;
      else if (this.hasStep) {
        // It is there for the next time; a new one would count as made without the citizen, and be skipped.
        this.history.forward();
        stepBack(this.page);
      }
      this.followPage();
    });
  }

  private arrive(): void {
    this.address = this.path(true);
    this.hasStep = this.isOnStep();
  }

  private followPage(): void {
    const hasStep = !!this.page.querySelector(steps);
    if (hasStep === this.hasStep || this.hasStep !== this.isOnStep()) return;
    const router = this.injector.get(Router);
    // The next page is about to write its own entry.
    if (!router.navigated || router.currentNavigation()) return;
    this.hasStep = hasStep;
    if (hasStep) this.history.pushState(marked(this.history.state, true), '');
    else this.history.back();
  }

  private isOnStep(): boolean {
    return !!(this.history.state as { isStep?: boolean } | null)?.isStep;
  }
}
