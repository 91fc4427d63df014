import { inject, Injector, type Type } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { from, switchMap } from 'rxjs';
import type { HandOffGuard } from './hand-off.guard';

/** These guards bring dialogs along, which the first page does without. */
export const handOffGuard =
  (load: () => Promise<Type<HandOffGuard>>): CanActivateFn =>
  () => {
    const injector = inject(Injector);
    return from(load()).pipe(switchMap((guard) => injector.get(guard).canActivate()));
  };
