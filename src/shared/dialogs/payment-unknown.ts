/*
 * Prepares a function that opens a warning dialog about a payment whose outcome is unknown.
 */
import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from './dialogs.service';
import { DialogSeverity } from './informational-dialog/informational-dialog.component';

/** A way to tell that nobody knows yet whether a payment went through. */
export const injectPaymentUnknown = () => {
  const dialogs = inject(DialogsService);
  const translate = inject(TranslateService);
  // inject() needs an injection context, this function does not. The texts are looked up at each
  // call, in the language then in use.
  return (): void => {
    dialogs
      .inform({
        title: translate.instant('user-subscriptions.payment-unknown.title'),
        body: translate.instant('user-subscriptions.payment-unknown.body'),
        errorSeverity: DialogSeverity.Warning,
      })
      .subscribe();
  };
};
