import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import type { TokenCredentials } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { take } from 'rxjs';

interface Sending {
  request: (props: { credentials: TokenCredentials }) => Action;
  success: { type: string };
  failure: { type: string };
  /** The key of what to say when the gateway does not say why it refused the password. */
  errorText: string;
  onSuccess?: () => void;
}

/** Sends the password of a valid form with the token of the e-mailed link, and then leads to the login page. */
export const injectSendPassword = ({ request, success, failure, errorText, onSuccess }: Sending) => {
  const store = inject(Store);
  const actions$ = inject(Actions);
  const router = inject(Router);
  const messages = inject(MessageService);
  const destroyRef = inject(DestroyRef);
  const loading = signal(false);

  const send = (form: FormGroup, credentials: TokenCredentials): void => {
    form.markAllAsTouched();
    // The link works once: a second request would report the change as failed.
    if (form.invalid || loading()) return;
    loading.set(true);
    actions$
      .pipe(
        ofType<Action & { error?: unknown }>(success.type, failure.type),
        take(1),
        takeUntilDestroyed(destroyRef),
      )
      .subscribe(({ type, error }) => {
        if (type === failure.type) {
          loading.set(false);
          messages.failure(error, errorText);
          return;
        }
        onSuccess?.();
        messages.success();
        form.reset();
        void router.navigateByUrl('/login');
      });
    store.dispatch(request({ credentials }));
  };
  return { send, loading: loading.asReadonly() };
};
