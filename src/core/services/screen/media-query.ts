import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/** A phone's window is narrower; for styles the mixins `phone` and `wide`. */
export const phoneLimit = 768;

export const injectMediaQuery = (query: string): Signal<boolean> =>
  toSignal(
    inject(BreakpointObserver)
      .observe(query)
      .pipe(map(({ matches }) => matches)),
    { requireSync: true },
  );

export const injectIsPhone = (): Signal<boolean> => injectMediaQuery(`(width < ${phoneLimit}px)`);
