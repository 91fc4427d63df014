/*
 * Puts the chat vendor's script into the page and shows the widget element that the script is
 * expected to add. Changes of organisation, show flag, route and language all end in either
 * loadChatbot or cleanupExistingWidget. Loading adds the script, polls for the element, and after
 * a failure cleans up and tries again a limited number of times. The current widget id and the
 * single waiting subscription are shared by these paths and keep two loads from running side by
 * side.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { selectOrganisation, selectShowChatbot } from '@core/store/global/global.selectors';
import { privateSettings } from '@environments';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter, first, fromEvent, map, Subscription, take, timer } from 'rxjs';
import { phoneLimit } from '../screen/media-query';
import { WINDOW } from '../window';

/**
 * The type is only asserted by the element query, so show can still throw on an element that is
 * not ready; showWidget catches that.
 */
interface ChatWidget extends HTMLElement {
  show(): void;
  hide(): void;
}

/**
 * Counts scripts put into the page. A widget that is already there but fails to show does not use
 * up a try.
 */
const MAX_LOAD_ATTEMPTS = 3;
/**
 * Compared as prefixes, so deeper paths and query strings under these routes count too.
 */
const restrictedRoutes = ['/login', '/registration', '/select-city'];

/** Shows the chat vendor's widget of the current organisation, except on the sign-in pages. */
@Injectable({ providedIn: 'root' })
export class ChatBoxService {
  private readonly document = inject(DOCUMENT);
  private readonly window = inject(WINDOW);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);

  /**
   * Tag of the organisation last handled. It stops a repeated store value from reloading the
   * widget, and the sign-out clears it so that the same organisation can load again.
   */
  private currentOrg?: string;
  private currentWidgetId?: string;
  /**
   * Starts as English, so the check at the end of the constructor causes a reload only if the
   * platform is already in French.
   */
  private currentLanguage: 'en' | 'fr' = 'en';
  private loadAttempts = 0;
  private isOnRestrictedPage = false;
  private scriptElement?: HTMLScriptElement;
  /** The wait for the widget to appear, or for the next try. */
  private waiting = Subscription.EMPTY;

  constructor() {
    this.translate.onLangChange
      .pipe(takeUntilDestroyed())
      .subscribe(({ lang }) => this.onPlatformLanguageChange(lang));
    fromEvent(this.window, 'resize')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.applyStyle());
    // Subscribed before the show flag: the store emits its present value at once, and the flag's
    // handler needs currentOrg to find a widget id.
    this.store
      .select(selectOrganisation)
      .pipe(takeUntilDestroyed())
      .subscribe(({ tag }) => {
        if (!tag || tag === this.currentOrg) return;
        // The old widget goes first, because the new organisation may have none and loadChatbot
        // would then only hide.
        this.cleanupExistingWidget();
        this.currentOrg = tag;
        this.loadChatbot();
      });
    this.store
      .select(selectShowChatbot)
      .pipe(takeUntilDestroyed())
      .subscribe((show) => this.showOrRemove(show));
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ url }) => {
        this.isOnRestrictedPage = restrictedRoutes.some((route) => url.startsWith(route));
        // The flag has not changed, only the route, so its present value is read once and judged
        // again.
        this.store
          .select(selectShowChatbot)
          .pipe(take(1))
          .subscribe((show) => this.showOrRemove(show));
      });
    this.syncWithPlatformLanguage();
  }

  handleLogout(): void {
    // Must come before the cleanup, which forgets the widget id that hiding needs.
    this.hideChatbot();
    this.cleanupOnLogout();
  }

  cleanupOnLogout(): void {
    this.resetState();
    this.currentOrg = undefined;
  }

  /**
   * Gives undefined without a tag, without a configured script URL, or for a tag with no entry.
   */
  getWidgetIdFromOrg(tag: string | undefined): string | undefined {
    const { chatWidgetScriptUrl, chatWidgetIds } = privateSettings;
    return tag && chatWidgetScriptUrl ? chatWidgetIds[tag] : undefined;
  }

  private showOrRemove(show: boolean): void {
    if (show && !this.isOnRestrictedPage) this.loadChatbot();
    else this.cleanupExistingWidget();
  }

  private loadChatbot(): void {
    if (this.isOnRestrictedPage) return;
    const widgetId = this.getWidgetIdFromOrg(this.currentOrg);
    if (!widgetId) {
      console.warn('No widget ID found for organization:', this.currentOrg);
      this.hideChatbot();
      return;
    }
    // A wait for this same widget is still open, whether for the element or for the next try.
    // Starting again would reset the count of attempts and put in a second script.
    const isLoading = widgetId === this.currentWidgetId && !this.waiting.closed;
    if (isLoading) return;
    this.currentWidgetId = widgetId;
    this.loadAttempts = 0;
    this.loadChatbotWithRetry(widgetId);
  }

  /**
   * A widget already in the page is shown without a new script, which is also how a repeated
   * loadChatbot call ends once loading is done.
   */
  private loadChatbotWithRetry(widgetId: string): void {
    const widget = this.getWidgetElement(widgetId);
    if (widget) {
      this.showWidget(widget, widgetId);
      return;
    }
    this.loadAttempts++;
    this.loadScript(widgetId);
    // Has to follow loadScript, whose cleanup would otherwise cancel this new wait.
    this.waitForWidget(widgetId);
  }

  /**
   * Looks every 100 ms, 51 times at most, so from 100 ms to 5100 ms after the start. The first
   * element found ends the polling; if none appears, the default undefined leads to a retry.
   */
  private waitForWidget(widgetId: string): void {
    this.waiting = timer(100, 100)
      .pipe(
        take(51),
        map(() => this.getWidgetElement(widgetId)),
        first(Boolean, undefined),
      )
      .subscribe((widget) => {
        if (widget) this.showWidget(widget, widgetId);
        else this.retryLoad(widgetId);
      });
  }

  private retryLoad(widgetId: string): void {
    // Also ends the polling when the script's error event led here, so one failed try cannot start
    // two retries.
    this.cleanupExistingWidget();
    if (this.loadAttempts < MAX_LOAD_ATTEMPTS) {
      this.waiting = timer(1000).subscribe(() => this.loadChatbotWithRetry(widgetId));
    } else {
      console.error(`Failed to load widget after ${MAX_LOAD_ATTEMPTS} attempts`);
      // Forgets the widget id and the count, so a later trigger begins again with all three tries.
      this.resetState();
    }
  }

  private showWidget(widget: ChatWidget, widgetId: string): void {
    try {
      widget.show();
      this.applyStyle();
    } catch {
      this.retryLoad(widgetId);
    }
  }

  private hideChatbot(): void {
    if (this.currentWidgetId) this.getWidgetElement(this.currentWidgetId)?.hide();
  }

  private loadScript(widgetId: string): void {
    // Removes the earlier script and widget first, so at most one script of this service is in the
    // page.
    this.cleanupExistingWidget();
    this.scriptElement = this.createScriptTag(widgetId);
    this.document.body.append(this.scriptElement);
  }

  private createScriptTag(widgetId: string): HTMLScriptElement {
    const script = this.document.createElement('script');
    script.id = 'chatbotkit-widget';
    script.src = privateSettings.chatWidgetScriptUrl;
    script.dataset['widget'] = widgetId;
    script.addEventListener('load', () => this.applyStyle());
    script.addEventListener('error', (error) => {
      // A script that was replaced or removed may still report its error; acting on it would
      // disturb the newer load.
      if (script !== this.scriptElement) return;
      console.error('Error loading script:', error);
      this.retryLoad(widgetId);
    });
    return script;
  }

  /**
   * Cancels the wait as well as removing the elements, but keeps currentWidgetId, which the retry
   * and the language reload rely on.
   */
  private cleanupExistingWidget(): void {
    this.waiting.unsubscribe();
    for (const widget of this.document.querySelectorAll('chatbotkit-widget')) widget.remove();
    this.scriptElement?.remove();
    this.scriptElement = undefined;
  }

  private resetState(): void {
    this.cleanupExistingWidget();
    this.loadAttempts = 0;
    this.currentWidgetId = undefined;
  }

  /** Keeps the widget clear of the navigation bar at the bottom of small screens. */
  private applyStyle(): void {
    const widget = this.currentWidgetId && this.getWidgetElement(this.currentWidgetId);
    if (!widget) return;
    widget.style.paddingBottom = this.window.innerWidth < phoneLimit ? '100px' : '10px';
    widget.style.paddingRight = '5px';
  }

  /**
   * Matches on the widget attribute, so an element belonging to another organisation's widget is
   * not taken for this one.
   */
  private getWidgetElement(widgetId: string): ChatWidget | undefined {
    const widgets = this.document.querySelectorAll<ChatWidget>('chatbotkit-widget');
    const widget = [...widgets].find((element) => element.getAttribute('widget') === widgetId);
    if (!widget) console.debug('Widget element not found for ID:', widgetId);
    return widget;
  }

  private syncWithPlatformLanguage(): void {
    this.onPlatformLanguageChange(this.translate.getCurrentLang());
  }

  private onPlatformLanguageChange(code: string | null | undefined): void {
    // Case is ignored, so fr-CA counts as French; other codes, null and undefined give English.
    // Going from fr to fr-CA therefore reloads nothing.
    const language = ['fr', 'fr-ca'].includes(code?.toLowerCase() ?? '') ? 'fr' : 'en';
    if (language === this.currentLanguage) return;
    this.currentLanguage = language;
    this.reloadChatbotWithNewLanguage();
  }

  private reloadChatbotWithNewLanguage(): void {
    // Without a widget id nothing was loaded yet, and the next load starts fresh anyway.
    if (!this.currentWidgetId) return;
    this.cleanupExistingWidget();
    this.loadChatbot();
  }
}
