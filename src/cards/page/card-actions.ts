/*
 * Turns a click on a card into the right dialog or request, and tells the page through an
 * observable when to read the cards again. `obtain` passes a demand through checks in a fixed
 * order: missing profile fields first, then linking, then either the full request dialog or a
 * short review followed by the request. `addToAppWallet` is a separate path for phones. Dialog
 * components are imported when they are needed, which keeps them out of the page's own bundle.
 */
import { inject, Injectable, Injector, signal, type Type } from '@angular/core';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Capacitor } from '@capacitor/core';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { isSecureAddress, openInBrowser } from '@core/services/web-address';
import { selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import { type CardRequest, type CardType, DefaultRequiredFieldsForCard } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  EMPTY,
  filter,
  finalize,
  ignoreElements,
  map,
  type Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { CardAction, type CardHolder, missingFields, type ShownCard } from '../card-rules';
import type { IncompleteProfileDialogData } from '../incomplete-profile/incomplete-profile-dialog.component';
import type { LinkingCardDialogData } from '../linking/linking-card-dialog.component';
import {
  type ConfirmCardDialogData,
  type CreateCardDialogData,
  sendCardRequest,
} from '../request/send-card-request';

/**
 * Leaves out the wallet action, which has its own method, so the compiler rejects a demand that
 * `obtain` has no branch for.
 */
interface CardDemand extends Omit<CreateCardDialogData, 'action'> {
  action: Exclude<CardAction, CardAction.ADD_TO_APP_WALLET>;
}

/** Carries out what a card offers. The page provides it: a request under way shows there only. */
@Injectable()
export class CardActions {
  private readonly cards = inject(UserCardsService);
  private readonly injector = inject(Injector);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly configuration = inject(Store).selectSignal(selectOrganisationConfiguration);

  /**
   * True while `request` is sending. The linking dialog keeps a loading state of its own.
   */
  readonly subscribeLoading = signal(false);

  /** Gets the person a card, anew or an existing one. Emits when the person's cards may have changed. */
  obtain(
    { action, card, ...person }: CardDemand,
    wallet: ReadonlyMap<CardType, ShownCard>,
  ): Observable<unknown> {
    // The defaults apply when no list is configured or the configuration has not come yet. A
    // configured empty list is kept as it is.
    const { features, support } = this.configuration() ?? {};
    const requiredFields = features?.cardRequiredFields ?? Object.values(DefaultRequiredFieldsForCard);
    // Comes before everything else, linking included. The stream ends without a value, so the page
    // reads nothing again: no card has changed at this point.
    if (missingFields(person.profile, requiredFields).length)
      return this.open<IncompleteProfileDialogData>(
        () =>
          import('../incomplete-profile/incomplete-profile-dialog.component').then(
            (m) => m.IncompleteProfileDialogComponent,
          ),
        { ...person, requiredFields },
        { maxWidth: '600px' },
      ).pipe(ignoreElements());

    // Lets through just the `true` of a linked card; a dialog that was closed or dismissed emits
    // nothing.
    if (action === CardAction.LINK)
      return this.open<LinkingCardDialogData>(
        () => import('../linking/linking-card-dialog.component').then((m) => m.LinkingCardDialogComponent),
        { ...person, cardType: card.cardType },
      ).pipe(filter(Boolean));

    const data = { ...person, action, card };
    // Only the first required card counts: with `['A', 'B']` the type is `'A'`. A card type
    // without configuration ends up with neither value and so gets the full dialog.
    const { requiredCards: [requiredType] = [], autoApprove } =
      support?.cards?.find(({ type }) => type === card.cardType) ?? {};
    // The result is not filtered here, so closing this dialog emits in any case and the page
    // refreshes.
    if (!requiredType && !autoApprove)
      return this.open<CreateCardDialogData>(
        () => import('../request/create-card-dialog.component').then((m) => m.CreateCardDialogComponent),
        data,
      );

    // A card that builds on others, or is approved at once, needs no more than a look at what it will carry.
    const source = (requiredType && wallet.get(requiredType)) || card;
    // The filled-in copy is for the review alone; the request is built from `data`, with the card
    // as it was. Dismissing the review stops here and sends nothing.
    return this.open<ConfirmCardDialogData>(
      () => import('../request/confirm-card-dialog.component').then((m) => m.ConfirmCardDialogComponent),
      { ...data, card: fillIn(card, source, person.profile) },
    ).pipe(
      filter(Boolean),
      switchMap(() => this.request(data)),
    );
  }

  /** Opens the card's pass on a phone; a failure is told to the citizen, and is an error. */
  addToAppWallet(personId: string, { cardType }: ShownCard): Observable<unknown> {
    // In a browser this completes at once, with neither a value nor an error.
    if (!Capacitor.isNativePlatform()) return EMPTY;
    return this.cards.addToAppWallet(personId, cardType, Capacitor.getPlatform()).pipe(
      this.sessions.hold().untilEnded(),
      switchMap((answer) => {
        // The address arrives as a quoted JSON string. The outer quotes go first, then the escaped
        // ones inside are restored: `"a\"b"` becomes `a"b`.
        const url = answer.replace(/^"|"$/g, '').replaceAll('\\"', '"');
        // Has to precede the opening. Thrown inside `switchMap`, the error takes the same way as a
        // failed request and reaches the handler below.
        if (!isSecureAddress(url)) throw new Error('Invalid URL format');
        return openInBrowser(url);
      }),
      tap({
        // `tap` reports the error but does not swallow it: the page relies on receiving it to
        // offer the button again.
        error: (error: unknown) => {
          console.error(error);
          this.messages.error(this.translate.instant('user-cards.my-card.walletError'));
        },
      }),
    );
  }

  /**
   * Takes the personal details from the profile and just the type and id from the card. Of several
   * addresses the first is sent, and none at all leaves the field undefined.
   */
  private request(data: CreateCardDialogData): Observable<unknown> {
    const { card, profile, action, onBehalfOfFamilyMember } = data;
    const { firstName, lastName, picture, sex, birthDate, addresses } = profile;
    const request: CardRequest = {
      cardType: card.cardType,
      address: addresses?.[0],
      firstName,
      lastName,
      photo: picture,
      sex,
      birthDate,
      proofOfIdentity: [],
      _id: card._id,
    };
    // A relative's renewal has its own texts. The citizen's own renewal uses those for creating a
    // card.
    const isMemberRenewal = action === CardAction.RENEW && onBehalfOfFamilyMember;
    const texts = `user-cards.${isMemberRenewal ? 'renew' : 'create'}.messages`;

    this.subscribeLoading.set(true);
    // A failure becomes a message and then an ordinary value, so the caller refreshes after
    // success and failure alike. `finalize` clears the loading state even when the stream is
    // cancelled.
    return sendCardRequest(this.cards, request, data).pipe(
      this.sessions.hold().whileHere(),
      map(() => this.messages.success(this.translate.instant(`${texts}.success`))),
      catchError(() => of(this.messages.error(this.translate.instant(`${texts}.error`)))),
      finalize(() => this.subscribeLoading.set(false)),
    );
  }

  /**
   * Emits once, with the dialog's result, or `undefined` if it was dismissed. A given `config`
   * replaces the default as a whole, so its panel classes are then gone too.
   */
  private open<Data>(
    loadComponent: () => Promise<Type<unknown>>,
    data: Data,
    config: MatDialogConfig = { panelClass: ['create-dialog', 'dialog-fills-phone'] },
  ): Observable<unknown> {
    return openLazyDialog<unknown, unknown, Data>(this.injector, loadComponent, {
      ...config,
      autoFocus: 'dialog',
      data,
    }).pipe(switchMap((dialog) => dialog.afterClosed()));
  }
}

/** What the review shows of the person: as on another card, or else as in the profile. */
const fillIn = (card: ShownCard, source: ShownCard, profile: CardHolder): ShownCard => ({
  ...card,
  firstName: source.firstName || profile.firstName,
  lastName: source.lastName || profile.lastName,
  photo: source.photo || profile.picture,
  sex: source.sex || profile.sex,
  birthDate: source.birthDate || profile.birthDate,
});
