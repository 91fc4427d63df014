import { LocationStrategy, registerLocaleData } from '@angular/common';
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
import { metaReducers, reducers } from '@core/store/app.state';
import { AuthEffects } from '@core/store/auth/auth.effects';
import { LettersEffects } from '@core/store/auth/letters.effects';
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
import { MissingTranslationHandler, provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { CustomToastComponent } from '@shared/toast/custom-toast.component';
import { provideToastr } from 'ngx-toastr';
import { routes } from './app.routes';
import { CoreModule } from './core.module';
import { onNavigationFailure } from './navigation-failure';
import { PageTitleStrategy } from './page-title';
import { RootComponent } from './root.component';
import { storeInspector } from './store-inspector';
import { DictionaryLoader, NeutralWord } from './translations';
import { StepwiseHistory } from './way-back';

registerLocaleData(localeFr, 'fr');

@NgModule({
  imports: [BrowserModule, CoreModule],
  providers: [
    provideTranslateService({
      loader: { provide: TranslateLoader, useExisting: DictionaryLoader },
      missingTranslationHandler: { provide: MissingTranslationHandler, useClass: NeutralWord },
    }),
    // The first page says nothing without its texts.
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
    { provide: LocationStrategy, useClass: StepwiseHistory },
    { provide: TitleStrategy, useClass: PageTitleStrategy },
    provideStore(reducers, { metaReducers }),
    storeInspector,
    // They start in this order, and see each action in it.
    provideEffects(
      AuthEffects,
      LettersEffects,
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
