/*
 * Gives the key of each counter; cards are looked up by CardType, so
 * CounterTypes.Card[CardType.SPORTS] is 'CARD_SPORTS'.
 */
import { CardType } from '../cards/card';

export const CounterTypes = {
  Receipt: 'RECEIPT',
  Request: 'REQUEST',
  Card: {
    [CardType.NUVIK]: 'CARD_NUVIK',
    [CardType.CITIZEN]: 'CARD_CITIZEN',
    [CardType.LEGACY]: 'CARD_LEGACY',
    [CardType.LIBRARY]: 'CARD_LIBRARY',
    [CardType.SPORTS]: 'CARD_SPORTS',
  },
  Organisation: 'ORGANISATION',
} as const;
