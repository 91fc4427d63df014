/*
 * Picks one of four service calls by two questions: whether this is a renewal, and whether it is
 * for a family member. It returns the service's observable without subscribing, so the caller
 * starts the request and handles its result.
 */
import type { UserCardsService } from '@core/services/cards/user-cards.service';
import type { CardRequest } from '@models';
import type { Observable } from 'rxjs';
import { CardAction, type CardHolder, idOf, type ShownCard } from '../card-rules';

export interface CreateCardDialogData {
  card: ShownCard;
  action: CardAction.SUBSCRIBE | CardAction.RENEW;
  profile: CardHolder;
  onBehalfOfFamilyMember: boolean;
}

export type ConfirmCardDialogData = CreateCardDialogData;

/** Asks for the card or its renewal, for the citizen or a family member. */
export const sendCardRequest = (
  cards: UserCardsService,
  request: CardRequest,
  { card, action, profile, onBehalfOfFamilyMember }: CreateCardDialogData,
): Observable<unknown> => {
  if (action === CardAction.RENEW) {
    // A renewal must name the card it renews, so the identifier is added to a copy and the
    // caller's request stays as it was.
    const renewal = { ...request, _id: card._id ?? '' };
    return onBehalfOfFamilyMember
      ? cards.familyPatchRenewalCard(renewal, idOf(profile))
      : cards.patchRenewalCard(renewal);
  }
  return onBehalfOfFamilyMember
    ? cards.familyPostSubscribeCard(request, idOf(profile))
    : cards.postSubscribeCard(request);
};
