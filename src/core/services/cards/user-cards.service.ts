/*
 * Declares the card, family and subscription calls that the rest of the program can inject without
 * knowing how they are carried out. It is an abstract class because an interface does not exist at
 * run time and could not serve as the injection token that CoreModule binds to
 * UserCardsServiceImpl.
 */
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

/** Citizen cards of the signed-in user and of the family. */
export abstract class UserCardsService {
  /**
   * In the bound implementation a missing wallet arrives as one with no cards, so an error here
   * means some other failure.
   */
  abstract getWallet(): Observable<Wallet>;
  abstract getFamilyMemberWallet(memberId: string): Observable<Wallet>;
  abstract postSubscribeCard(request: CardRequest): Observable<unknown>;
  abstract familyPostSubscribeCard(request: CardRequest, memberId: string): Observable<unknown>;
  /**
   * The _id is required on top of the usual request, since it selects the card to renew.
   */
  abstract patchRenewalCard(request: CardRequest & { _id: string }): Observable<unknown>;
  abstract familyPatchRenewalCard(
    request: CardRequest & { _id: string },
    memberId: string,
  ): Observable<unknown>;
  abstract postCardRequestFile(file: File): Observable<string[]>;
  abstract postDocuments(file: File): Observable<string[]>;
  abstract postLinkCard(link: CardLink): Observable<unknown>;
  abstract familyPostLinkCard(link: CardLink, memberId: string): Observable<unknown>;
  abstract postFamilyLink(form: object): Observable<unknown>;
  abstract postNewFamilyLink(form: object): Observable<unknown>;
  abstract getFamily(): Observable<FamilyLink[]>;
  abstract getFamilyLinks(): Observable<FamilyLinkType[]>;
  abstract getSystExtLink(cardType: CardType): Observable<string>;
  abstract getUserSubscriptions(): Observable<CardSubscription[]>;
  abstract getFamilyMemberSubscriptions(memberId: string): Observable<CardSubscription[]>;
  /**
   * Emits the answer as plain text.
   */
  abstract addToAppWallet(profileId: string, cardType: CardType, passType: string): Observable<string>;
  abstract getAllCoreConfig(): Observable<CoreConfig>;
}
