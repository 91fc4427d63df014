/*
 * Reads notices and changes how the citizen is notified, all through the gateway. Loading the
 * notices turns a failure into a toast, a flag and an empty list, whereas the other calls pass
 * their failures on. The two that change the channels or categories also run through
 * `ProfileWrites`.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import type { ChannelSubscriptionUpdate, Notice } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { catchError, type Observable, of, retry, tap } from 'rxjs';
import { messagesOf } from '../failure';
import { gatewayUrl, withContent } from '../gateway';
import { MessageService } from '../message/message.service';
import { ProfileWrites } from '../user/profile-writes';
import { NotificationSettingsService } from './notification-settings.service';

@Injectable()
export class NotificationSettingsServiceImpl extends NotificationSettingsService {
  private readonly http = inject(HttpClient);
  private readonly profileWrites = inject(ProfileWrites);
  private readonly messageService = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /**
   * Tells an empty list that stands for a failure from one that the gateway really sent. It keeps
   * its value until a later `getNotifications` succeeds or fails.
   */
  readonly noticesMissing = signal(false);

  getNotifications(): Observable<Notice[]> {
    return this.http.get<Notice[]>(gatewayUrl`/notices/active`).pipe(
      tap(() => this.noticesMissing.set(false)),
      catchError((failure: unknown) => {
        // Set before the empty list goes out, so that whoever receives the list can already rely
        // on the flag.
        this.noticesMissing.set(true);
        // The gateway's own messages come first; the general text is used only when there are
        // none. It is fetched with `get`, which waits for the translations to load, where
        // `instant` would return the bare key.
        const messages = messagesOf(failure);
        for (const message of messages) this.messageService.error(message);
        // At the start the texts may come later than the failure.
        if (!messages.length)
          this.translate
            .get('common.errors.noticesNotLoaded')
            .subscribe((text: string) => this.messageService.error(text));
        // The stream gives one value and completes, so subscribers need no error handler for a
        // failed request.
        return of([]);
      }),
    );
  }

  getNotificationDetail(id: string): Observable<Notice> {
    return this.http.get<Notice>(gatewayUrl`/notices/${id}`);
  }

  patchNotificationChannelSubscription(
    update: ChannelSubscriptionUpdate,
  ): Observable<Pick<ChannelSubscriptionUpdate, 'channel' | 'enabled'>> {
    // `retry` sits inside `track`, so both attempts make up one tracked write. A failure surfaces
    // after the second attempt.
    return this.profileWrites.track(
      this.http
        .patch<ChannelSubscriptionUpdate>(
          gatewayUrl`/notices/notification-channel/subscription`,
          update,
          withContent(),
        )
        .pipe(retry(1)),
    );
  }

  patchValidateEmail(body: { email: string }, profileId: string): Observable<unknown> {
    // Any failure leads to one more attempt at once, so the gateway may receive this request
    // twice.
    return this.http.patch(gatewayUrl`/profile/${profileId}/sent-validation-email`, body).pipe(retry(1));
  }

  postValidateCellPhone(body: { phoneNumber: string }, profileId: string): Observable<unknown> {
    return this.http.post(gatewayUrl`/profile/${profileId}/send-verification-code`, body).pipe(retry(1));
  }

  patchValidateCellPhoneCode(body: { verificationCode: string }, profileId: string): Observable<unknown> {
    // Sent once, unlike the two requests before it: a refused code fails straight away.
    return this.http.patch(gatewayUrl`/profile/${profileId}/phone-number/validate`, body);
  }

  patchNoticeCategories(categories: string[]): Observable<string[]> {
    // Tracked like the channel subscription, but not repeated on failure.
    return this.profileWrites.track(
      this.http.patch<string[]>(gatewayUrl`/profile/notices/categories`, { categories }, withContent()),
    );
  }
}
