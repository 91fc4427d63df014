/*
 * Describes an organisation in two shapes, with the places, taxes, colours, features and
 * navigation that belong to it. OrganisationRecord is what the gateway answers, with its id, tag
 * and name required. Organisation is what the store holds: the record's members made optional,
 * `_id` replaced by `id`, and the languages, notice categories and configuration added. Only types
 * are declared and imported, so nothing here exists at run time.
 */
import type { CardConfig, CardPrintLayouts, CardType, LocalizedText } from '../cards';
import type { ConsultationConnectorAccessType, Module } from '../common';
import type { CtaCarouselConfig, ProfileField } from '../configuration';
import type { NotificationChannel } from '../notices';

export interface Coordinates {
  /**
   * The longitude is `lon` here but `lng` in the Position of the profile models, so passing one as
   * the other means renaming the member.
   */
  lat: number;
  lon: number;
}

export interface OrganisationBounds {
  center: Coordinates;
  southWest: Coordinates;
  northEast: Coordinates;
}

export interface OrganisationColour {
  /** Colours as hexadecimal text, with or without a leading "#". */
  background?: string;
  icon?: string;
  text?: string;
  name?: string;
  menu?: string;
}

interface OrganisationLanguages {
  available: string[];
  default: string;
}

export interface OrganisationAddress {
  /**
   * Text, not a number, so that a value such as 12A fits.
   */
  number?: string;
  streetName?: string;
  street?: string;
  city?: string;
  province?: string;
  postCode?: string;
  country?: string;
  latitude?: number;
  longitude?: number;
}

interface OrganisationArea {
  id: string;
  name: string;
}

export interface SalesTax {
  name?: string;
  /** A fraction: 0.05 is five per cent. */
  rate: number;
}

/** An organisation as the gateway answers it. */
export interface OrganisationRecord {
  _id: string;
  tag: string;
  name: string;
  logo?: string;
  subdomain?: string;
  hidden?: boolean;
  bounds?: OrganisationBounds;
  mapZoom?: { initial: number; min: number };
  subscriptions?: Record<string, unknown>;
  taxes?: SalesTax[];
  entryRoute?: string;
  address?: OrganisationAddress;
  configuredChannels?: NotificationChannel[];
  stateShortCode?: string;
  areas?: OrganisationArea[];
  colour?: OrganisationColour;
}

export interface NoticeCategory {
  _id: string;
  name: string;
  description?: string;
  isAutoSubscribed?: boolean;
  icon?: string;
  color?: string;
  isEmergency?: boolean;
}

export interface OrganisationFeatures {
  cardRequiredFields?: string[];
  address?: { avs?: boolean };
  requests?: { pgRequetesIframe?: { active?: boolean; url?: string } };
  pgpermit?: { url?: string };
  /**
   * Admits features not named above; being `unknown`, they must be narrowed before use, while the
   * named ones keep their types.
   */
  [key: string]: unknown;
}

export interface ContactInformation {
  website?: string;
  email?: string;
  phoneNumber?: string;
  [key: string]: unknown;
}

export interface OrganisationConfiguration {
  name?: string;
  lang?: OrganisationLanguages;
  support?: { cards?: CardConfig[]; [key: string]: unknown };
  family?: {
    maxFamilyMember?: number;
    proofOfIdentityCount?: number;
    links?: string[];
    /** HTML. */
    instructions?: LocalizedText;
    [key: string]: unknown;
  };
  subTypes?: { tag: string; name?: LocalizedText; color?: string }[];
  tovanta?: boolean;
  request?: { maxAttachments?: number; [key: string]: unknown };
  primaryCard?: { type?: CardType; propagateToEnabledCards?: boolean };
  /**
   * The same layouts type as the platform-wide `defaultCardPrint`, here with a permission member
   * added beside the layouts.
   */
  cardPrint?: CardPrintLayouts & { canUserPrintCitizenCard?: boolean };
  modules?: Module[];
  welcomePage?: { cta?: CtaCarouselConfig };
  consultation?: { accessType?: ConsultationConnectorAccessType; provider?: string };
  contactInformation?: ContactInformation;
  frenchLanguageCharterBanner?: boolean;
  profileOptions?: { hiddenFields?: ProfileField[] };
  /** Background of the signed-in layout, as hexadecimal text. */
  colour?: string;
  features?: OrganisationFeatures;
}

/**
 * An organisation as the store keeps it. The current one is an empty record until it is loaded, so
 * every member may be missing.
 */
export interface Organisation extends Partial<Omit<OrganisationRecord, '_id'>> {
  /**
   * Takes the place of the record's `_id`, which the Omit above removes, so code that moves a
   * record into the store must map one to the other.
   */
  id?: string;
  lang?: OrganisationLanguages;
  noticeCategories?: NoticeCategory[];
  /**
   * Not a member of OrganisationRecord, so a record alone does not fill it; readers must allow for
   * it being missing.
   */
  configuration?: OrganisationConfiguration;
}

export interface NavigationItem {
  path: string;
  text: string;
  icon: string;
}

export interface NavigationMenu {
  primary?: NavigationItem[];
  secondary?: NavigationItem[];
  mobileLeftNavBar?: NavigationItem[];
  mobileRightNavBar?: NavigationItem[];
}
