import { inject, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { login, loginError, loginSuccess, refreshSuccess } from '@core/store/auth/auth.actions';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';

const errorKeys: Partial<Record<number, string>> = {
  401: 'wrongCredentials',
  403: 'accountNotVerified',
  423: 'merged',
};

/** The address to open after a sign-in; one that leads out of the program counts for nothing. */
export const destination = (redirect: string | null, entryRoute?: string): string =>
  redirect && /^\/(?![/\\])/.test(redirect) ? redirect : entryRoute || '/';

interface Reactions {
  /** The group of the page's error texts. */
  errors: string;
  onSuccess?: () => void;
  /** Runs before the toast. */
  onError: (status: number) => void;
}

/** What both steps of the sign-in do about its answers. Tells whether a sign-in is running. */
export const watchSignIn = ({ errors, onSuccess, onError }: Reactions): Signal<boolean> => {
  const actions$ = inject(Actions);
  const router = inject(Router);
  const route = inject(ActivatedRoute);
  const messages = inject(MessageService);
  const translate = inject(TranslateService);
  const organisation = inject(Store).selectSignal(selectOrganisation);
  const loading = signal(false);

  actions$.pipe(ofType(login), takeUntilDestroyed()).subscribe(() => loading.set(true));
  actions$.pipe(ofType(refreshSuccess), takeUntilDestroyed()).subscribe(() => void router.navigateByUrl('/'));
  actions$.pipe(ofType(loginSuccess), takeUntilDestroyed()).subscribe(() => {
    onSuccess?.();
    const redirect = route.snapshot.queryParamMap.get('redirect');
    // The code of the next page may take a while.
    void router
      .navigateByUrl(destination(redirect, organisation().entryRoute))
      .finally(() => loading.set(false));
  });
  actions$.pipe(ofType(loginError), takeUntilDestroyed()).subscribe(({ error: { status } }) => {
    loading.set(false);
    onError(status);
    messages.error(translate.instant(`${errors}.${errorKeys[status] ?? 'unknownError'}`));
  });
  return loading.asReadonly();
};
