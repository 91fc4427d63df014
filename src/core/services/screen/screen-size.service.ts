import { BreakpointObserver, Breakpoints } from '@angular/cdk/layout';
import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

const widthClasses = {
  [Breakpoints.XSmall]: 'XSmall',
  [Breakpoints.Small]: 'Small',
  [Breakpoints.Medium]: 'Medium',
  [Breakpoints.Large]: 'Large',
  [Breakpoints.XLarge]: 'XLarge',
};

/** The window's width class, and whether it was a small phone's when the class last changed. */
@Injectable({ providedIn: 'root' })
export class ScreenSizeService {
  private readonly sizeClass = signal<string | undefined>(undefined);
  private readonly smallScreen = signal(false);

  readonly currentScreenSize = this.sizeClass.asReadonly();
  readonly isValidSmallScreen = this.smallScreen.asReadonly();

  constructor() {
    const observer = inject(BreakpointObserver);
    observer
      .observe(Object.keys(widthClasses))
      .pipe(takeUntilDestroyed())
      .subscribe(({ breakpoints }) => {
        const query = Object.keys(breakpoints).find((name) => breakpoints[name]);
        this.smallScreen.set(observer.isMatched('(max-width: 500px)'));
        this.sizeClass.set((query && widthClasses[query]) ?? 'Unknown');
      });
  }
}
