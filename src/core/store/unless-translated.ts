import type { Store } from '@ngrx/store';
import { defer, filter, type MonoTypeOperatorFunction } from 'rxjs';
import { selectLanguage } from './global/global.selectors';

/** Drops the answer in a language that is no longer the chosen one: who waits for it asks anew in that one. */
export const unlessTranslated =
  <Value>(store: Store): MonoTypeOperatorFunction<Value> =>
  (answer$) =>
    defer(() => {
      const language = store.selectSignal(selectLanguage);
      const asked = language();
      return answer$.pipe(filter(() => language() === asked));
    });
