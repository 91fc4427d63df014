export enum CarouselCtaType {
  Parking = 'parking',
  Consultation = 'consultation',
  CocorikoConsultation = 'cocoriko-consultation',
  ZenCityConsultation = 'zencity-consultation',
  AccessE11Requete = 'accesse11-requete',
  CollectionCalendar = 'collection-calendar',
}

/** The call-to-action cards of the home page, in their order. */
export interface CtaCarouselConfig {
  slides?: CarouselCtaType[];
  /** Seconds between automatic changes; none without it. */
  interval?: number;
}
