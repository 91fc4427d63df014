export enum CarouselCtaType {
  Parking = 'parking',
  Consultation = 'consultation',
  CocorikoConsultation = 'cocoriko-consultation',
  ZenCityConsultation = 'zencity-consultation',
  AccessE11Requete = 'accesse11-requete',
  CollectionCalendar = 'collection-calendar',
}
