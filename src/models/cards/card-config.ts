import type { CardType } from './card';
import type { CardCodeType, CardPrintConfigExpirationStringType } from './card-print';

/** A text by language code; a language may be missing. */
export type LocalizedText = Partial<Record<string, string>>;

/** What an organisation settles for one type of card. */
export interface CardConfig {
  type: CardType;
  identity?: {
    label?: LocalizedText;
    /** Class of the icon font. */
    icon?: string;
    /** HTML. */
    instructions?: {
      general?: { introduction?: LocalizedText };
      steps?: Partial<Record<'info' | 'attachments' | 'confirmation', LocalizedText>>;
    };
  };
  barcode?: CardCodeType;
  /** For how many days before its end a card counts as expiring soon. */
  renewalDelay?: number;
  displayExpirationDate?: boolean;
  linkable?: boolean;
  linkSystExt?: boolean;
  /** HTML. */
  tooltips?: { subscribe?: LocalizedText; link?: LocalizedText };
  /** The person must hold an active card of each of these types first. */
  requiredCards?: CardType[];
  requiredSubTypes?: string[];
  /** The request needs neither form nor proofs. */
  autoApprove?: boolean;
  proofOfIdentityCount?: number;
  /** What a card number to be linked looks like. */
  regex?: string;
  prefix?: string;
  suffix?: string;
  startSequence?: number | string;
}

interface Placed {
  display: boolean;
  x: number;
  y: number;
}

interface Sized extends Placed {
  width: number;
  height: number;
}

/** Where the parts of a printed card stand, on a grid of 145 by 96 units. */
export interface CardPrintLayout {
  outlineCuttingHelp?: boolean;
  cardType: Placed;
  residency: Placed;
  photo: Sized;
  orgLogo?: Sized;
  nuvikLogo?: Sized;
  name: Placed & { fontSize?: number; maxWidth: number };
  address: Placed;
  scanCode: Sized;
  cardCode: Placed;
  expiration: Placed & {
    stringType?: CardPrintConfigExpirationStringType;
    rectangle: { x: number; y: number; width: number; height: number };
  };
}

export interface CardPrintLayouts {
  qrCode?: CardPrintLayout;
  barCode?: CardPrintLayout;
}
