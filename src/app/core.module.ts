import { HTTP_INTERCEPTORS } from '@angular/common/http';
import { NgModule } from '@angular/core';
import { PluginHostModule } from '@core/plugins/plugin-host.module';
import { AuthInterceptor } from '@core/services/auth/auth.interceptor';
import { AuthService } from '@core/services/auth/auth.service';
import { AuthServiceImpl } from '@core/services/auth/auth.service.impl';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { UserCardsServiceImpl } from '@core/services/cards/user-cards.service.impl';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { ClassicUserSubscriptionServiceImpl } from '@core/services/classic-user-subscription/classic-user-subscription.service.impl';
import { CollectionsService } from '@core/services/collections/collections.service';
import { CollectionsServiceImpl } from '@core/services/collections/collections.service.impl';
import { ContentService } from '@core/services/content/content.service';
import { ContentServiceImpl } from '@core/services/content/content.service.impl';
import { EventsService } from '@core/services/events/events.service';
import { EventsServiceImpl } from '@core/services/events/events.service.impl';
import * as location from '@core/services/location/location.services';
import * as locationImpl from '@core/services/location/location.services.impl';
import { DonationsService } from '@core/services/market/donations.service';
import { DonationsServiceImpl } from '@core/services/market/donations.service.impl';
import { TovantaBusinessService } from '@core/services/market/tovanta-business.service';
import { TovantaBusinessServiceImpl } from '@core/services/market/tovanta-business.service.impl';
import { MessageService } from '@core/services/message/message.service';
import { MessageServiceImpl } from '@core/services/message/message.service.impl';
import { NewsService } from '@core/services/news/news.service';
import { NewsServiceImpl } from '@core/services/news/news.service.impl';
import { NotificationSettingsService } from '@core/services/notification-settings/notification-settings.service';
import { NotificationSettingsServiceImpl } from '@core/services/notification-settings/notification-settings.service.impl';
import { OrganisationService } from '@core/services/organisation/organisation.service';
import { OrganisationServiceImpl } from '@core/services/organisation/organisation.service.impl';
import { PaymentService } from '@core/services/payment/payment.service';
import { ForegroundNotificationService } from '@core/services/push/foreground-notification.service';
import { ForegroundNotificationServiceImpl } from '@core/services/push/foreground-notification.service.impl';
import { ReminderService } from '@core/services/reminder/reminder.service';
import { ServiceStateService } from '@core/services/service-state/service-state.service';
import { ServiceStateServiceImpl } from '@core/services/service-state/service-state.service.impl';
import { UserOrganisationsService } from '@core/services/user-organisations/user-organisations.service';
import { UserOrganisationsServiceImpl } from '@core/services/user-organisations/user-organisations.service.impl';
import { UserReceiptsService } from '@core/services/user-receipts/user-receipts.service';
import { UserReceiptsServiceImpl } from '@core/services/user-receipts/user-receipts.service.impl';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { UserSubscriptionServiceImpl } from '@core/services/user-subscription/user-subscription.service.impl';
import { UserService } from '@core/services/user/user.service';
import { UserServiceImpl } from '@core/services/user/user.service.impl';
import { AppUpdateService } from '@core/update/app-update.service';
import { AppUpdateServiceImpl } from '@core/update/app-update.service.impl';
import { ExternalAuthServiceImpl } from '../auth/linked-accounts/external-auth.service.impl';
import { ReminderServiceImpl } from '../notices/settings/reminders/reminder.service.impl';
import { PaymentServiceImpl } from '../profile/checkout/payment.service.impl';

/** Binds the services that several parts of the program share; what one feature alone uses binds itself there. */
@NgModule({
  imports: [PluginHostModule],
  providers: [
    { provide: HTTP_INTERCEPTORS, useClass: AuthInterceptor, multi: true },
    { provide: AuthService, useClass: AuthServiceImpl },
    { provide: ExternalAuthService, useClass: ExternalAuthServiceImpl },
    { provide: OrganisationService, useClass: OrganisationServiceImpl },
    { provide: MessageService, useClass: MessageServiceImpl },

    { provide: UserService, useClass: UserServiceImpl },
    { provide: UserOrganisationsService, useClass: UserOrganisationsServiceImpl },
    { provide: ClassicUserSubscriptionService, useClass: ClassicUserSubscriptionServiceImpl },
    { provide: UserSubscriptionService, useClass: UserSubscriptionServiceImpl },
    { provide: ContentService, useClass: ContentServiceImpl },
    { provide: UserCardsService, useClass: UserCardsServiceImpl },

    { provide: CollectionsService, useClass: CollectionsServiceImpl },
    { provide: EventsService, useClass: EventsServiceImpl },
    { provide: ServiceStateService, useClass: ServiceStateServiceImpl },

    { provide: NotificationSettingsService, useClass: NotificationSettingsServiceImpl },
    { provide: NewsService, useClass: NewsServiceImpl },
    { provide: UserReceiptsService, useClass: UserReceiptsServiceImpl },

    { provide: location.GeoidService, useClass: locationImpl.GeoidServiceImpl },
    { provide: location.GeolocationService, useClass: locationImpl.GeolocationServiceImpl },

    { provide: PaymentService, useClass: PaymentServiceImpl },
    { provide: AppUpdateService, useClass: AppUpdateServiceImpl },
    { provide: ReminderService, useClass: ReminderServiceImpl },
    { provide: ForegroundNotificationService, useClass: ForegroundNotificationServiceImpl },
    { provide: DonationsService, useClass: DonationsServiceImpl },
    { provide: TovantaBusinessService, useClass: TovantaBusinessServiceImpl },
  ],
})
export class CoreModule {}
