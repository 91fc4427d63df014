import { computed, inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Business } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { defer, share, timer } from 'rxjs';
import { getBusinessOpenStatus, type OpenStatus } from './opening-hours';

const minute = 60_000;
/** One clock for all the shops on the page. */
const minutes$ = defer(() => timer(minute - (Date.now() % minute), minute)).pipe(share());

/** Whether a shop is open, minute by minute. */
export const injectOpenStatus = (business: Signal<Business | undefined>): Signal<OpenStatus> => {
  const language = inject(TranslateService).currentLang;
  const minutes = toSignal(minutes$);
  return computed(() => {
    minutes();
    return getBusinessOpenStatus(business() ?? {}, language());
  });
};
