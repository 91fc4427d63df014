import { type Actions, ofType } from '@ngrx/effects';
import type { Store } from '@ngrx/store';
import { filter, type MonoTypeOperatorFunction, pairwise, startWith, switchMap, takeUntil } from 'rxjs';
import { logout } from './auth.actions';
import { selectAuthOrg } from './auth.selectors';

/** Drops the answer for an organisation that the user has left meanwhile, for another one or by signing out. */
export const untilSwitched = <Value>(store: Store): MonoTypeOperatorFunction<Value> =>
  takeUntil(
    store.select(selectAuthOrg).pipe(
      pairwise(),
      filter(([before]) => !!before),
    ),
  );

/**
 * For a whole effect: what is under way or still waits its turn at sign-out never reaches the store, nor goes
 * out in the name of the next user.
 */
export const untilSignedOut =
  <Value>(actions$: Actions): MonoTypeOperatorFunction<Value> =>
  (source$) =>
    actions$.pipe(
      ofType(logout),
      startWith(undefined),
      switchMap(() => source$),
    );
