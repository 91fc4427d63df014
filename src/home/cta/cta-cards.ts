import { environment } from '@environments';
import { CarouselCtaType } from '@models';

interface CtaCard {
  title: string;
  subtitle?: string;
  /** A picture before the title. */
  icon?: string;
  images: string[];
  route: string;
  style: 'parking' | 'consultation' | 'collection-calendar' | 'access-e11';
  isExternal?: boolean;
}

const picture = (name: string) => `${environment.ASSETS_URL}global/${name}.svg`;
const texts = 'components.home-cta';

const parkingTitles: Record<string, string> = {
  QORA: `${texts}.parking.title_QORA`,
  TESSALOUP: `${texts}.parking.title_Tessaloup`,
};

const consultation: CtaCard = {
  title: `${texts}.consultation.title`,
  subtitle: `${texts}.consultation.subtitle`,
  images: [picture('consultation-image')],
  route: '/consultations',
  style: 'consultation',
};

const cards: Record<CarouselCtaType, CtaCard> = {
  [CarouselCtaType.Parking]: {
    title: `${texts}.parking.title`,
    icon: picture('parking-icon'),
    images: [picture('parking-image')],
    route: '/parking',
    style: 'parking',
  },
  [CarouselCtaType.Consultation]: consultation,
  [CarouselCtaType.CocorikoConsultation]: { ...consultation, isExternal: true },
  [CarouselCtaType.ZenCityConsultation]: { ...consultation, isExternal: true },
  [CarouselCtaType.CollectionCalendar]: {
    title: `${texts}.collection-calendar.title`,
    subtitle: `${texts}.collection-calendar.subtitle`,
    images: ['garbage', 'compost', 'recycle'].map(picture),
    route: '/resources',
    style: 'collection-calendar',
  },
  [CarouselCtaType.AccessE11Requete]: {
    title: `${texts}.request.title`,
    subtitle: `${texts}.request.subtitle`,
    images: [picture('request-image')],
    route: '/accesse11requetes',
    style: 'access-e11',
    isExternal: true,
  },
};

/** Nothing for a kind that this version of the program does not know. */
export const findCard = (type: CarouselCtaType, organisationTag = ''): CtaCard | undefined => {
  const card: CtaCard | undefined = cards[type];
  const title = type === CarouselCtaType.Parking && parkingTitles[organisationTag];
  return card && title ? { ...card, title } : card;
};
