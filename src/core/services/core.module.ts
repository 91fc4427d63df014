import { HTTP_INTERCEPTORS } from '@angular/common/http';
import { NgModule } from '@angular/core';
import { PluginHostModule } from '../plugins/plugin-host.module';
import { AppUpdateService } from '../update/app-update.service';
import { AppUpdateServiceImpl } from '../update/app-update.service.impl';
import { AuthInterceptor } from './auth/auth.interceptor';
import { AuthService } from './auth/auth.service';
import { AuthServiceImpl } from './auth/auth.service.impl';
import { ExternalAuthService } from './auth/external-auth.service';
import { ExternalAuthServiceImpl } from './auth/external-auth.service.impl';
import { UserCardsService } from './cards/user-cards.service';
import { UserCardsServiceImpl } from './cards/user-cards.service.impl';
import * as city from './city/city-information.services';
import * as cityImpl from './city/city-information.services.impl';
import * as feeds from './feeds/feeds.services';
import * as feedsImpl from './feeds/feeds.services.impl';
import * as location from './location/location.services';
import * as locationImpl from './location/location.services.impl';
import { DonationsService } from './market/donations.service';
import { DonationsServiceImpl } from './market/donations.service.impl';
import { MessageService } from './message/message.service';
import { MessageServiceImpl } from './message/message.service.impl';
import { OrganisationService } from './organisation/organisation.service';
import { OrganisationServiceImpl } from './organisation/organisation.service.impl';
import { PaymentService } from './payment/payment.service';
import { PaymentServiceImpl } from './payment/payment.service.impl';
import { ForegroundNotificationService } from './push/foreground-notification.service';
import { ForegroundNotificationServiceImpl } from './push/foreground-notification.service.impl';
import { ReminderService } from './reminder/reminder.service';
import { ReminderServiceImpl } from './reminder/reminder.service.impl';
import * as userData from './user/user-data.services';
import * as userDataImpl from './user/user-data.services.impl';
import { UserService } from './user/user.service';
import { UserServiceImpl } from './user/user.service.impl';

/** Binds every abstract service to the one implementation that serves it for the whole run. */
@NgModule({
  imports: [PluginHostModule],
  providers: [
    { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
    { provide: AuthService, useClass: AuthServiceImpl },
    { provide: ExternalAuthService, useClass: ExternalAuthServiceImpl },
    { provide: OrganisationService, useClass: OrganisationServiceImpl },
    { provide: MessageService, useClass: MessageServiceImpl },

    { provide: UserService, useClass: UserServiceImpl },
    { provide: userData.UserOrganisationsService, useClass: userDataImpl.UserOrganisationsServiceImpl },
    { provide: userData.PreferencesService, useClass: userDataImpl.PreferencesServiceImpl },
    { provide: userData.UserProfileService, useClass: userDataImpl.UserProfileServiceImpl },
    { provide: userData.UserFamilyService, useClass: userDataImpl.UserFamilyServiceImpl },
    {
      provide: userData.ClassicUserSubscriptionService,
      useClass: userDataImpl.ClassicUserSubscriptionServiceImpl,
    },
    { provide: userData.ContentService, useClass: userDataImpl.ContentServiceImpl },
    { provide: UserCardsService, useClass: UserCardsServiceImpl },

    { provide: city.CollectionsService, useClass: cityImpl.CollectionsServiceImpl },
    { provide: city.EventsService, useClass: cityImpl.EventsServiceImpl },
    { provide: city.ResourceService, useClass: cityImpl.ResourceServiceImpl },
    { provide: city.ServiceStateService, useClass: cityImpl.ServiceStateServiceImpl },
    { provide: city.IframeModulesConfigService, useClass: cityImpl.IframeModulesConfigServiceImpl },

    { provide: feeds.RequestsService, useClass: feedsImpl.RequestsServiceImpl },
    { provide: feeds.NotificationSettingsService, useClass: feedsImpl.NotificationSettingsServiceImpl },
    { provide: feeds.NewsService, useClass: feedsImpl.NewsServiceImpl },
    { provide: feeds.UserReceiptsService, useClass: feedsImpl.UserReceiptsServiceImpl },

    { provide: location.GeoidService, useClass: locationImpl.GeoidServiceImpl },
    { provide: location.GeolocationService, useClass: locationImpl.GeolocationServiceImpl },

    { provide: PaymentService, useClass: PaymentServiceImpl },
    { provide: AppUpdateService, useClass: AppUpdateServiceImpl },
    { provide: ReminderService, useClass: ReminderServiceImpl },
    { provide: ForegroundNotificationService, useClass: ForegroundNotificationServiceImpl },
    { provide: DonationsService, useClass: DonationsServiceImpl },
  ],
})
export class CoreModule {}
