import { outsideUrl } from '../settings';
import type { Language, Text } from '../values/text';
import type { MenuKey } from './menu';

interface NewsSeed {
  title: Text;
  /** HTML, as organisations write it. */
  story: Text;
  daysAgo: number;
  picture?: Picture;
  author?: string;
  link?: string;
  source?: string;
}

interface NoticeSeed {
  category?: NoticeCategoryKey;
  title: Text;
  resume?: Text;
  description: Text;
  daysAgo: number;
  /** Days from now; without it the notice has no end. */
  endsIn?: number;
}

export interface EventSeed {
  title: Text;
  description: Text;
  /** Days from now, and the hours of the day. */
  inDays: number;
  from: number;
  to: number;
  /** How many days later it ends. */
  lasts?: number;
  place?: string;
  category: 'culture' | 'sports' | 'council' | 'family';
  picture?: Picture;
  externalLink?: string;
}

interface ResourceSeed {
  name: Text;
  description: Text;
  caption: Text;
  icon: string;
  link: string;
  onClickMessage?: Text;
}

export type NoticeCategoryKey = 'emergency' | 'water' | 'roads' | 'culture' | 'snow' | 'council';

/** The illustrations that the image host draws. */
export type Picture =
  'river' | 'winter' | 'park' | 'street' | 'library' | 'pool' | 'market' | 'campus' | 'harbour' | 'works';

export type ServiceKey =
  'pool' | 'library' | 'rink' | 'townHall' | 'ecocentre' | 'parkingBan' | 'sportsCentre';

export interface Town {
  tag: string;
  subdomain: string;
  name: string;
  hidden?: boolean;
  /** False for a town that has not sent its logo. */
  hasLogo?: boolean;
  colour?: { background?: string; icon?: string; text?: string; name?: string; menu?: string };
  languages: Language[];
  province: 'QC' | 'ON';
  centre: { lat: number; lon: number };
  /** Half the height of the town's map, in degrees. */
  reach: number;
  zoom?: { initial: number; min: number };
  address: { number: string; street: string; postCode: string };
  streets: string[];
  website: string;
  phone: string;
  entryRoute?: string;
  channels: ('EMAIL' | 'SMS' | 'VOICE' | 'PUSH')[];
  modules: string[];
  menu: MenuKey[];
  /** Without one it has the usual bar; an empty one leaves the phone with the middle button alone. */
  mobileMenu?: { left?: MenuKey[]; right?: MenuKey[] };
  areas: Text[];
  noticeCategories: NoticeCategoryKey[];
  notices: NoticeSeed[];
  news: NewsSeed[];
  services: ServiceKey[];
  events: EventSeed[];
  resources: ResourceSeed[];
  /** What this town sets in its configuration besides what all have. */
  configuration: Record<string, unknown>;
  features: Record<string, unknown>;
}

export const pictureUrl = (picture: Picture, variant: string) =>
  `${outsideUrl}/images/prod/scenes/${picture}.svg?v=${encodeURIComponent(variant)}`;

export const logoUrl = (town: Town) =>
  town.hasLogo === false ? '' : `${outsideUrl}/images/prod/logos/${town.subdomain}.svg`;
