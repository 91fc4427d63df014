import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import type { TokenCredentials } from '@models';
import type { Action } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { type Answers, injectAsk } from '../ask';

interface Sending extends Answers {
  request: (props: { credentials: TokenCredentials }) => Action;
  /** The key of what to say when the password is refused. */
  errorText: string;
  onSuccess?: () => void;
}

/** Sends the password of a valid form with the token of the e-mailed link, and then leads to the login page. */
export const injectSendPassword = ({ request, errorText, onSuccess, ...answers }: Sending) => {
  const ask = injectAsk();
  const router = inject(Router);
  const messages = inject(MessageService);
  const translate = inject(TranslateService);
  const destroyRef = inject(DestroyRef);
  const loading = signal(false);

  const send = (form: FormGroup, credentials: TokenCredentials): void => {
    form.markAllAsTouched();
    // The link works once: a second request would report the change as failed.
    if (form.invalid || loading()) return;
    loading.set(true);
    ask(request({ credentials }), answers)
      .pipe(takeUntilDestroyed(destroyRef))
      .subscribe({
        next: () => {
          onSuccess?.();
          messages.success();
          form.reset();
          void router.navigateByUrl('/login');
        },
        error: () => {
          loading.set(false);
          messages.error(translate.instant(errorText));
        },
      });
  };
  return { send, loading: loading.asReadonly() };
};
