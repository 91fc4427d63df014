import type { Days, TimeRange } from '../services';

export enum BusinessScheduleType {
  Default = 'DEFAULT',
  Custom = 'CUSTOM',
}

interface BusinessPromotion {
  /** A short text, mostly an emoji. */
  icon?: string;
  tagDescription: string;
  fullDescription?: string;
}

interface BusinessSchedules {
  displaySchedules?: boolean;
  schedules?: { type: BusinessScheduleType; schedule: Partial<Record<Days, Partial<TimeRange>>> }[];
}

/** A local shop or restaurant. */
export interface Business {
  _id: string;
  vendorId: string;
  name: string;
  description?: string;
  pictures?: string[];
  promotions?: BusinessPromotion[];
  schedules?: BusinessSchedules;
  likes?: number;
  /** Kilometres from the citizen; missing where their position is unknown. */
  distance?: number;
  contact?: { phone?: string; email?: string };
  website?: string;
  address?: {
    unit?: string;
    number?: string;
    street?: string;
    city?: string;
    province?: string;
    postCode?: string;
  };
  shopCategory?: string[];
  /** Its rank on the home page; shops of one rank take turns. */
  order?: number;
}
