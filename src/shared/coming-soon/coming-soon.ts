import type { Type } from '@angular/core';

/** The page of a route whose own page the program does not have yet. */
export const comingSoon = (): Promise<Type<unknown>> =>
  import('./coming-soon.component').then((m) => m.ComingSoonComponent);
