import {
  type CardConfig,
  CardStatus,
  type CardSubscription,
  CardType,
  type DeviceRegistration,
  type FamilyLink,
  type FamilyMember,
  type UserCard,
  type UserProfile,
  type Wallet,
} from '@models';

/** What a card view asks its page to do. */
export enum CardAction {
  SUBSCRIBE = 'SUBSCRIBE',
  RENEW = 'RENEW',
  LINK = 'LINK',
  ADD_TO_APP_WALLET = 'ADD_TO_APP_WALLET',
}

/** A card with what belongs to it; of a type that the person does not hold, there is no more than that. */
export type ShownCard = Partial<UserCard> &
  Pick<UserCard, 'cardType'> & { subscriptions: CardSubscription[]; linkable?: boolean };

export interface CardActionEvent {
  action: CardAction;
  card: ShownCard;
}

interface CardSelectorEntry {
  cardType: CardType;
  /** A type that the person does not hold is inactive. */
  status: CardStatus | 'INACTIVE';
  config: CardConfig;
}

/** The person that a card is for: the citizen or a family member. */
export type CardHolder = UserProfile | FamilyMember;

export const idOf = (person: CardHolder): string => ('id' in person && person.id) || person._id;

const primaryTypes = [CardType.NUVIK, CardType.CITIZEN, CardType.LEGACY];
const isPrimary = (type: CardType) => primaryTypes.includes(type);

/** The types that the person may hold or ask for. */
export const buildCardSelector = (configs: readonly CardConfig[], { cards }: Wallet): CardSelectorEntry[] =>
  configs
    .filter(({ requiredCards = [], requiredSubTypes = [] }) =>
      requiredCards.every((type) =>
        cards.some(
          (card) =>
            card.cardType === type &&
            card.status === CardStatus.ACTIVE &&
            (!requiredSubTypes.length || requiredSubTypes.includes(card.subType ?? '')),
        ),
      ),
    )
    .map((config) => ({
      cardType: config.type,
      status: cards.find(({ cardType }) => cardType === config.type)?.status ?? 'INACTIVE',
      config,
    }));

/** One entry for each type that the organisation offers or the person holds. */
export const buildWallet = (
  { cards }: Wallet,
  subscriptions: readonly CardSubscription[],
  configs: readonly CardConfig[],
): Map<CardType, ShownCard> => {
  const wallet = new Map<CardType, ShownCard>(
    configs.map(({ type, linkable }) => [type, { cardType: type, subscriptions: [], linkable }]),
  );
  for (const card of cards)
    wallet.set(card.cardType, { subscriptions: [], ...wallet.get(card.cardType), ...card });
  for (const [type, card] of wallet) {
    const attached = subscriptions.filter(({ cardType, status }) => cardType === type && status === 'ACTIVE');
    wallet.set(type, { ...card, subscriptions: [...card.subscriptions, ...attached] });
  }
  return wallet;
};

export const defaultCardType = (configs: readonly CardConfig[]): CardType =>
  [CardType.LEGACY, CardType.NUVIK].find((type) => configs.some((config) => config.type === type)) ??
  CardType.CITIZEN;

export const defaultMemberCardType = (configs: readonly CardConfig[]): CardType | undefined =>
  configs.findLast(({ type }) => isPrimary(type))?.type;

interface Relatives {
  approved: FamilyMember[];
  /** Those who wait for the citizen's or the organisation's approval. */
  pending: FamilyMember[];
  /** Those who have not accepted the citizen's invitation yet. */
  invited: FamilyMember[];
}

export const sortFamily = (links: readonly FamilyLink[]): Relatives => {
  const those = (test: (link: FamilyLink) => boolean) =>
    links.filter((link) => !link.deleted && test(link)).map(({ userId }) => userId);
  return {
    approved: those(({ familyApproved, cityApproved }) => familyApproved && cityApproved),
    pending: those(({ familyApproved, cityApproved, isSource }) =>
      familyApproved ? !cityApproved : !isSource,
    ),
    invited: those(({ familyApproved, isSource }) => !familyApproved && isSource),
  };
};

export const isMissingPrimaryCard = ({ wallets }: FamilyMember): boolean => {
  const card = wallets?.[0]?.cards.find(({ cardType }) => isPrimary(cardType));
  return !card || card.status === CardStatus.PROCESSING;
};

export const missingFields = (person: object, required: readonly string[]): string[] =>
  required.filter((field) => !(person as Record<string, unknown>)[field]);

/** A request that came to nothing leaves the person without a card. */
export const isHeld = ({ status }: ShownCard): boolean =>
  !!status && status !== CardStatus.REFUSED && status !== CardStatus.DELETED;

/** Only the back of such a card has something to show. */
export const canFlipCard = ({ cardType, status, subscriptions }: ShownCard): boolean =>
  cardType === CardType.LEGACY
    ? subscriptions.length > 0
    : status === CardStatus.ACTIVE || status === CardStatus.EXPIRED;

export const showsCode = ({ constraints, code }: ShownCard): boolean =>
  typeof constraints?.displayInfo === 'boolean' ? constraints.displayInfo : !!code;

/** What desks scan: only a valid card has it. */
export const scannedCode = (card: ShownCard): string | undefined =>
  card.status === CardStatus.ACTIVE && showsCode(card) ? card.code : undefined;

export const isPast = (date: string | undefined, now = Date.now()): boolean =>
  !!date && Date.parse(date) < now;

type RenewalNotice = 'none' | 'expiring' | 'expired' | 'offer' | 'underWay';

/** An offer has the button only: nothing tells how long the card still lasts. */
export const renewalNotice = (
  { cardType, status, expirationDate, renewal }: ShownCard,
  renewalDelay: number | undefined,
  now = Date.now(),
): RenewalNotice => {
  const isExpired = status === CardStatus.EXPIRED;
  if (renewal?.number) return isExpired ? 'underWay' : 'none';
  if (cardType === CardType.LEGACY || !(isExpired || status === CardStatus.ACTIVE)) return 'none';
  const isNear = () => {
    if (!expirationDate || renewalDelay === undefined) return false;
    const start = new Date(expirationDate);
    start.setDate(start.getDate() - renewalDelay);
    return start.getTime() < now;
  };
  if (isNear()) return isPast(expirationDate, now) ? 'expired' : 'expiring';
  return isExpired ? 'offer' : 'none';
};

/** Once a pass of the card is on the user's kind of phone, there is nothing to add. */
export const canAddToPhoneWallet = (
  { _id, code, status, passUsers }: ShownCard,
  userId: string,
  platform: string,
  passes: DeviceRegistration['passes'] = [],
): boolean =>
  platform !== 'web' &&
  !!code &&
  status === CardStatus.ACTIVE &&
  !(passUsers?.includes(userId) && passes.find(({ cardId }) => cardId === _id)?.passType === platform);

/** The readers at Lorimont's desks know the town's own cards by a prefix. */
export const qrCodeValue = (code: string, organisationName = ''): string =>
  organisationName.toUpperCase() === 'LORIMONT' ? `ZKM${code}` : code;

/** An example of the right shape, which is nobody's number in particular. */
export const exampleCardNumber = ({ prefix = '', suffix = '', startSequence = '' }: CardConfig): string => {
  const { length } = String(startSequence);
  const digits = Array.from({ length }, (_, index) =>
    index ? Math.floor(Math.random() * 10) : 1 + Math.floor(Math.random() * 9),
  );
  return prefix + digits.join('') + suffix;
};

/** The whole number must match, whichever alternatives the pattern has. */
export const cardNumberPattern = (regex: string | undefined): RegExp => new RegExp(`^(?:${regex || '.+'})$`);
