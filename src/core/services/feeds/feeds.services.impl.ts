import { HttpClient, type HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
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
import { TranslateService } from '@ngx-translate/core';
import { catchError, type Observable, of, retry } from 'rxjs';
import { messagesOf } from '../failure';
import { gatewayUrl, readCoreConfig, uploadForm } from '../gateway';
import { readBrowserPosition } from '../location/browser-position';
import { MessageService } from '../message/message.service';
import { WINDOW } from '../window';
import {
  NewsService,
  NotificationSettingsService,
  RequestsService,
  UserReceiptsService,
} from './feeds.services';

@Injectable()
export class RequestsServiceImpl extends RequestsService {
  private readonly http = inject(HttpClient);
  private readonly window = inject(WINDOW);

  getRequests(page = 1, limit = 10): Observable<Page<ClassicRequest>> {
    return this.http.get<Page<ClassicRequest>>(gatewayUrl`/requests?page=${page}&limit=${limit}`);
  }

  getRequestsNearMe(): Observable<ClassicRequest[]> {
    return this.http.get<ClassicRequest[]>(gatewayUrl`/requests/nearMe`);
  }

  getRequest(id: string): Observable<ClassicRequest> {
    return this.http.get<ClassicRequest>(gatewayUrl`/requests/${id}`);
  }

  getRequestCategories(): Observable<ClassicRequestCategory[]> {
    return this.http.get<ClassicRequestCategory[]>(gatewayUrl`/requests/categories`);
  }

  postRequestImage(file: File): Observable<string[]> {
    return this.http.post<string[]>(gatewayUrl`/requests/fileupload/temp`, uploadForm(file));
  }

  postRequest(payload: CreateClassicRequestPayload): Observable<ClassicRequest> {
    return this.http.post<ClassicRequest>(gatewayUrl`/requests`, payload);
  }

  getAllCoreConfig(): Observable<CoreConfig> {
    return readCoreConfig(this.http);
  }

  getLocation(): Observable<GeolocationPosition | undefined> {
    return readBrowserPosition(this.window);
  }
}

@Injectable()
export class NotificationSettingsServiceImpl extends NotificationSettingsService {
  private readonly http = inject(HttpClient);
  private readonly messageService = inject(MessageService);

  getNotifications(): Observable<Notice[]> {
    return this.http.get<Notice[]>(gatewayUrl`/notices/active`).pipe(
      catchError((failure: HttpErrorResponse) => {
        const messages = messagesOf(failure);
        for (const message of messages.length ? messages : [failure.message]) {
          this.messageService.error(message);
        }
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
    return this.http
      .patch<ChannelSubscriptionUpdate>(gatewayUrl`/notices/notification-channel/subscription`, update)
      .pipe(retry(1));
  }

  patchValidateEmail(body: { email: string }, profileId: string): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/${profileId}/sent-validation-email`, body).pipe(retry(1));
  }

  postValidateCellPhone(body: { phoneNumber: string }, profileId: string): Observable<unknown> {
    return this.http.post(gatewayUrl`/profile/${profileId}/send-verification-code`, body).pipe(retry(1));
  }

  patchValidateCellPhoneCode(body: { verificationCode: string }, profileId: string): Observable<unknown> {
    return this.http.patch(gatewayUrl`/profile/${profileId}/phone-number/validate`, body);
  }

  patchNoticeCategories(categories: string[]): Observable<string[]> {
    return this.http.patch<string[]>(gatewayUrl`/profile/notices/categories`, { categories });
  }
}

@Injectable()
export class NewsServiceImpl extends NewsService {
  private readonly http = inject(HttpClient);
  private readonly translate = inject(TranslateService);

  getNews(organisationTag: string): Observable<NewsItem[] | { status: number }> {
    const language = this.translate.getCurrentLang() ?? 'fr';
    return this.http.get<NewsItem[] | { status: number }>(
      gatewayUrl`/news/${organisationTag}/${language}-CA`,
    );
  }
}

@Injectable()
export class UserReceiptsServiceImpl extends UserReceiptsService {
  private readonly http = inject(HttpClient);

  getUserReceipts(page = 1, limit = 10): Observable<Page<Receipt>> {
    return this.http.get<Page<Receipt>>(gatewayUrl`/payments/history?page=${page}&limit=${limit}`);
  }
}
