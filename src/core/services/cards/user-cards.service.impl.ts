/*
 * Turns calls about cards, family links and subscriptions into HTTP requests to the gateway. Paths
 * are written as gatewayUrl templates, so that tag receives the ids and codes apart from the fixed
 * text. The two wallet reads go through readWallet, which answers a 404 with an empty card list
 * and passes other failures on. Uploads and the core configuration are handed to the shared
 * gateway helpers. Nothing is kept between calls, so the methods can be used in any order.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type {
  CardLink,
  CardRequest,
  CardSubscription,
  CardType,
  CoreConfig,
  FamilyLink,
  FamilyLinkType,
  Wallet,
} from '@models';
import type { Observable } from 'rxjs';
import { gatewayUrl, readCoreConfig, upload } from '../gateway';
import { readWallet } from './read-wallet';
import { UserCardsService } from './user-cards.service';

/**
 * Without providedIn this class is available only where a module binds it; CoreModule does so
 * under the UserCardsService token.
 */
@Injectable()
export class UserCardsServiceImpl extends UserCardsService {
  private readonly http = inject(HttpClient);

  getWallet(): Observable<Wallet> {
    return readWallet(this.http, gatewayUrl`/cards`);
  }

  /**
   * Shares the 404 rule of getWallet: a member without a wallet yields { cards: [] }, not an
   * error.
   */
  getFamilyMemberWallet(memberId: string): Observable<Wallet> {
    return readWallet(this.http, gatewayUrl`/cards/family/${memberId}`);
  }

  postSubscribeCard(request: CardRequest): Observable<unknown> {
    return this.http.post(gatewayUrl`/cards`, request);
  }

  familyPostSubscribeCard(request: CardRequest, memberId: string): Observable<unknown> {
    return this.http.post(gatewayUrl`/cards/family/${memberId}`, request);
  }

  /**
   * The card's _id goes into the path and also stays in the body, because the request is sent
   * whole.
   */
  patchRenewalCard(request: CardRequest & { _id: string }): Observable<unknown> {
    return this.http.patch(gatewayUrl`/cards/renew/${request._id}`, request);
  }

  /**
   * Here the card's _id comes before the member's id, each behind its own path word; swapping them
   * would still compile, as both are strings.
   */
  familyPatchRenewalCard(request: CardRequest & { _id: string }, memberId: string): Observable<unknown> {
    return this.http.patch(gatewayUrl`/cards/family/renew/${request._id}/user/${memberId}`, request);
  }

  postCardRequestFile(file: File): Observable<string[]> {
    return upload(this.http, gatewayUrl`/cards/fileupload/temp`, file);
  }

  /**
   * Differs from postCardRequestFile only in the path, which lies under requests and not under
   * cards.
   */
  postDocuments(file: File): Observable<string[]> {
    return upload(this.http, gatewayUrl`/requests/fileupload/temp`, file);
  }

  postLinkCard(link: CardLink): Observable<unknown> {
    return this.http.post(gatewayUrl`/cards/link`, link);
  }

  familyPostLinkCard(link: CardLink, memberId: string): Observable<unknown> {
    return this.http.post(gatewayUrl`/cards/family/link/${memberId}`, link);
  }

  /**
   * Posts to the link path, while postNewFamilyLink posts to the path that getFamily reads. Both
   * take a plain object, so the compiler does not notice a form sent to the wrong one.
   */
  postFamilyLink(form: object): Observable<unknown> {
    return this.http.post(gatewayUrl`/profile/family/link`, form);
  }

  postNewFamilyLink(form: object): Observable<unknown> {
    return this.http.post(gatewayUrl`/profile/family`, form);
  }

  getFamily(): Observable<FamilyLink[]> {
    return this.http.get<FamilyLink[]>(gatewayUrl`/profile/family`);
  }

  getFamilyLinks(): Observable<FamilyLinkType[]> {
    return this.http.get<FamilyLinkType[]>(gatewayUrl`/profile/family/links`);
  }

  /**
   * Read with HttpClient's default JSON parsing, so the body has to be a quoted JSON string,
   * unlike the plain text of addToAppWallet.
   */
  getSystExtLink(cardType: CardType): Observable<string> {
    return this.http.get<string>(gatewayUrl`/profile/connection/${cardType}`);
  }

  getUserSubscriptions(): Observable<CardSubscription[]> {
    return this.http.get<CardSubscription[]>(gatewayUrl`/profile/subscriptions`);
  }

  getFamilyMemberSubscriptions(memberId: string): Observable<CardSubscription[]> {
    return this.http.get<CardSubscription[]>(gatewayUrl`/profile/family/${memberId}/subscriptions`);
  }

  /**
   * The text response type keeps HttpClient from parsing the body as JSON, which would turn an
   * unquoted string into an error.
   */
  addToAppWallet(profileId: string, cardType: CardType, passType: string): Observable<string> {
    return this.http.get(
      gatewayUrl`/cards/wallet/pass/generate/${profileId}?passType=${passType}&cardType=${cardType}`,
      { responseType: 'text' },
    );
  }

  getAllCoreConfig(): Observable<CoreConfig> {
    return readCoreConfig(this.http);
  }
}
