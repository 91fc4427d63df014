import type {
  ChannelSubscriptionUpdate,
  ClassicRequest,
  ClassicRequestCategory,
  CoreConfig,
  CreateClassicRequestPayload,
  NewsItem,
  Notice,
  Page,
  Receipt,
} from '@models';
import type { Observable } from 'rxjs';

export abstract class RequestsService {
  abstract getRequests(page?: number, limit?: number): Observable<Page<ClassicRequest>>;
  abstract getRequestsNearMe(): Observable<ClassicRequest[]>;
  abstract getRequest(id: string): Observable<ClassicRequest>;
  abstract getRequestCategories(): Observable<ClassicRequestCategory[]>;
  abstract postRequestImage(file: File): Observable<string[]>;
  abstract postRequest(payload: CreateClassicRequestPayload): Observable<ClassicRequest>;
  abstract getAllCoreConfig(): Observable<CoreConfig>;
  /** Never fails: emits undefined when the browser gives no position. */
  abstract getLocation(): Observable<GeolocationPosition | undefined>;
}

export abstract class NotificationSettingsService {
  /** Never fails: a failure is shown to the user and answered with an empty list. */
  abstract getNotifications(): Observable<Notice[]>;
  abstract getNotificationDetail(id: string): Observable<Notice>;
  abstract patchNotificationChannelSubscription(
    update: ChannelSubscriptionUpdate,
  ): Observable<Pick<ChannelSubscriptionUpdate, 'channel' | 'enabled'>>;
  abstract patchValidateEmail(body: { email: string }, profileId: string): Observable<unknown>;
  abstract postValidateCellPhone(body: { phoneNumber: string }, profileId: string): Observable<unknown>;
  abstract patchValidateCellPhoneCode(
    body: { verificationCode: string },
    profileId: string,
  ): Observable<unknown>;
  abstract patchNoticeCategories(categories: string[]): Observable<string[]>;
}

export abstract class NewsService {
  /** An organisation without news may be answered by a record whose `status` is 404. */
  abstract getNews(organisationTag: string): Observable<NewsItem[] | { status: number }>;
}

export abstract class UserReceiptsService {
  abstract getUserReceipts(page?: number, limit?: number): Observable<Page<Receipt>>;
}
