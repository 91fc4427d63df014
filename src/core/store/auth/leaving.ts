import { type Actions, ofType } from '@ngrx/effects';
import type { Store } from '@ngrx/store';
import {
  defer,
  filter,
  type MonoTypeOperatorFunction,
  pairwise,
  startWith,
  switchMap,
  takeUntil,
} from 'rxjs';
import { logout } from './auth.actions';
import { selectLanguage } from '../global/global.selectors';
import { selectAuthOrg } from './auth.selectors';

/** Drops the answer for an organisation that the user has left meanwhile, for another one or by signing out. */
export const untilSwitched = <Value>(store: Store): MonoTypeOperatorFunction<Value> =>
  takeUntil(
    store.select(selectAuthOrg).pipe(
      pairwise(),
      filter(([before]) => !!before),
    ),
  );

/** Drops the answer in a language that is no longer the chosen one when it comes. */
export const unlessTranslated =
  <Value>(store: Store): MonoTypeOperatorFunction<Value> =>
  (answer$) =>
    defer(() => {
      const language = store.selectSignal(selectLanguage);
      const asked = language();
      return answer$.pipe(filter(() => language() === asked));
    });

/** Ends what belongs to the signed-in citizen, once. */
export const takeUntilSignedOut = <Value>(actions$: Actions): MonoTypeOperatorFunction<Value> =>
  takeUntil(actions$.pipe(ofType(logout)));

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
