import { registerLocaleData } from '@angular/common';
import { provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import localeFr from '@angular/common/locales/fr-CA';
import {
  type ApplicationRef,
  type DoBootstrap,
  inject,
  NgModule,
  provideAppInitializer,
} from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { provideRouter, TitleStrategy, withNavigationErrorHandler, withRouterConfig } from '@angular/router';
import { ACCOUNT_LINK_DIALOG } from '@core/services/auth/external-auth.service';
import { CoreModule } from '@core/services/core.module';
import { CONFIRM_DIALOG, PARKING_REMINDER_DIALOG } from '@core/services/reminder/reminder.service';
import { PAYMENT_DIALOG } from '@core/services/payment/payment.service';
import { metaReducers, reducers } from '@core/store/app.state';
import { AuthEffects } from '@core/store/auth/auth.effects';
import { CartEffects } from '@core/store/cart/cart.effects';
import { DonationsEffects } from '@core/store/donations/donations.effects';
import { GlobalEffects } from '@core/store/global/global.effects';
import { LanguageEffects } from '@core/store/global/language.effects';
import { NewsEffects } from '@core/store/news/news.effects';
import { NotificationsEffects } from '@core/store/notifications/notifications.effects';
import { UserReceiptsEffects } from '@core/store/user-receipts/user-receipts.effects';
import { UserEffects } from '@core/store/user/user.effects';
import { AppUpdateEffects } from '@core/update/app-update.effects';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { CustomToastComponent } from '@shared/toast/custom-toast.component';
import { provideToastr } from 'ngx-toastr';
import { routes } from './app.routes';
import { onNavigationFailure } from './navigation-failure';
import { PageTitleStrategy } from './page-title';
import { RootComponent } from './root.component';
import { storeInspector } from './store-inspector';
import { DictionaryLoader } from './translations';

registerLocaleData(localeFr, 'fr');

@NgModule({
  imports: [BrowserModule, CoreModule],
  providers: [
    provideTranslateService({ loader: { provide: TranslateLoader, useExisting: DictionaryLoader } }),
    // Without its texts the first page would show their keys.
    provideAppInitializer(() => inject(DictionaryLoader).started),
    provideToastr({
      toastComponent: CustomToastComponent,
      positionClass: 'toast-top-center',
      newestOnTop: true,
    }),
    provideHttpClient(withInterceptorsFromDi()),
    provideRouter(
      routes,
      withNavigationErrorHandler(onNavigationFailure),
      withRouterConfig({ resolveNavigationPromiseOnError: true }),
    ),
    { provide: TitleStrategy, useClass: PageTitleStrategy },
    provideStore(reducers, { metaReducers }),
    storeInspector,
    {
      provide: ACCOUNT_LINK_DIALOG,
      useValue: () =>
        import('../../auth/linked-accounts/account-link-dialog/account-link-dialog.component').then(
          (m) => m.AccountLinkDialogComponent,
        ),
    },
    {
      provide: CONFIRM_DIALOG,
      useValue: () =>
        import('@shared/dialogs/confirm-dialog/confirm-dialog.component').then(
          (m) => m.ConfirmDialogComponent,
        ),
    },
    {
      provide: PARKING_REMINDER_DIALOG,
      useValue: () =>
        import('../../notices/settings/reminders/parking-reminder-settings-dialog.component').then(
          (m) => m.ParkingReminderSettingsDialogComponent,
        ),
    },
    {
      provide: PAYMENT_DIALOG,
      useValue: () =>
        import('../../profile/checkout/payment-dialog.component').then((m) => m.PaymentDialogComponent),
    },
    // They start in this order, and see each action in it.
    provideEffects(
      AuthEffects,
      GlobalEffects,
      LanguageEffects,
      CartEffects,
      DonationsEffects,
      UserEffects,
      AppUpdateEffects,
      NotificationsEffects,
      NewsEffects,
      UserReceiptsEffects,
    ),
  ],
})
export class AppModule implements DoBootstrap {
  ngDoBootstrap(application: ApplicationRef): void {
    application.bootstrap(RootComponent);
  }
}
