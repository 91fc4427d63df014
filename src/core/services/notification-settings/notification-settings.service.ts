import type { Signal } from '@angular/core';
import type { ChannelSubscriptionUpdate, Notice } from '@models';
import type { Observable } from 'rxjs';

export abstract class NotificationSettingsService {
  /** Never fails: a failure is shown to the user and answered with an empty list. */
  abstract getNotifications(): Observable<Notice[]>;
  /** The latest `getNotifications` answered with an empty list for want of the real one. */
  abstract readonly noticesMissing: Signal<boolean>;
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
