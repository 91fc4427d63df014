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
import { ClassicUserSubscriptionService } from './classic-user-subscription/classic-user-subscription.service';
import { ClassicUserSubscriptionServiceImpl } from './classic-user-subscription/classic-user-subscription.service.impl';
import { CollectionsService } from './collections/collections.service';
import { CollectionsServiceImpl } from './collections/collections.service.impl';
import { ContentService } from './content/content.service';
import { ContentServiceImpl } from './content/content.service.impl';
import { EventsService } from './events/events.service';
import { EventsServiceImpl } from './events/events.service.impl';
import * as location from './location/location.services';
import * as locationImpl from './location/location.services.impl';
import { DonationsService } from './market/donations.service';
import { DonationsServiceImpl } from './market/donations.service.impl';
import { TovantaBusinessService } from './market/tovanta-business.service';
import { TovantaBusinessServiceImpl } from './market/tovanta-business.service.impl';
import { MessageService } from './message/message.service';
import { MessageServiceImpl } from './message/message.service.impl';
import { NewsService } from './news/news.service';
import { NewsServiceImpl } from './news/news.service.impl';
import { NotificationSettingsService } from './notification-settings/notification-settings.service';
import { NotificationSettingsServiceImpl } from './notification-settings/notification-settings.service.impl';
import { OrganisationService } from './organisation/organisation.service';
import { OrganisationServiceImpl } from './organisation/organisation.service.impl';
import { PaymentService } from './payment/payment.service';
import { PaymentServiceImpl } from './payment/payment.service.impl';
import { ForegroundNotificationService } from './push/foreground-notification.service';
import { ForegroundNotificationServiceImpl } from './push/foreground-notification.service.impl';
import { ReminderService } from './reminder/reminder.service';
import { ReminderServiceImpl } from './reminder/reminder.service.impl';
import { ServiceStateService } from './service-state/service-state.service';
import { ServiceStateServiceImpl } from './service-state/service-state.service.impl';
import { UserOrganisationsService } from './user-organisations/user-organisations.service';
import { UserOrganisationsServiceImpl } from './user-organisations/user-organisations.service.impl';
import { UserReceiptsService } from './user-receipts/user-receipts.service';
import { UserReceiptsServiceImpl } from './user-receipts/user-receipts.service.impl';
import { UserSubscriptionService } from './user-subscription/user-subscription.service';
import { UserSubscriptionServiceImpl } from './user-subscription/user-subscription.service.impl';
import { UserService } from './user/user.service';
import { UserServiceImpl } from './user/user.service.impl';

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
