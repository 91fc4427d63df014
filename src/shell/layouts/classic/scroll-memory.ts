import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';

/** How long a page may take to grow as long as it was. */
const patience = 3000;

/**
 * The signed-in pages scroll inside the layout, where neither browser nor router looks after their position:
 * a new page starts at the top, and the browser's back and forward return to where the citizen was.
 */
export const rememberScroll = (content: () => HTMLElement): void => {
  const positions = new Map<number, number>();
  const router = inject(Router);
  let current = router.currentNavigation()?.id ?? 0;
  let target: number | undefined;
  let stopWaiting: () => void = () => undefined;

  const scrollTo = (position: number) => {
    const element = content();
    const reach = () => {
      element.scrollTop = position;
      return element.scrollTop >= position - 1;
    };
    if (reach()) return;
    // What the page loads comes later. A citizen who meanwhile scrolls is left alone.
    const growth = new ResizeObserver(() => reach() && stopWaiting());
    for (const child of element.children) growth.observe(child);
    const timer = setTimeout(() => stopWaiting(), patience);
    const userScrolls = ['wheel', 'touchstart', 'keydown', 'pointerdown'];
    stopWaiting = () => {
      clearTimeout(timer);
      growth.disconnect();
      for (const name of userScrolls) element.removeEventListener(name, stopWaiting);
    };
    for (const name of userScrolls) element.addEventListener(name, stopWaiting, { passive: true });
  };

  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (event instanceof NavigationStart) {
      stopWaiting();
      positions.set(current, content().scrollTop);
      if (event.navigationTrigger === 'imperative') target = 0;
      else if (event.navigationTrigger === 'popstate')
        target = positions.get(event.restoredState?.navigationId ?? -1) ?? 0;
      else target = undefined;
    } else if (event instanceof NavigationEnd) {
      current = event.id;
      const position = target;
      if (position !== undefined) setTimeout(() => scrollTo(position));
    }
  });
  inject(DestroyRef).onDestroy(() => stopWaiting());
};
