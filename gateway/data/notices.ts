import { idOf } from '../values/ids';
import { text, type Language } from '../values/text';
import type { NoticeCategoryKey, Town } from './town';

const categories: Record<
  NoticeCategoryKey,
  {
    name: ReturnType<typeof text>;
    description: ReturnType<typeof text>;
    icon: string;
    color: string;
    isEmergency?: boolean;
  }
> = {
  emergency: {
    name: text('Emergencies', 'Urgences'),
    description: text('Danger to people or property', 'Danger pour les personnes ou les biens'),
    icon: 'icon-alert-octagon',
    color: '#a6141e',
    isEmergency: true,
  },
  water: {
    name: text('Drinking water', 'Eau potable'),
    description: text('Boil-water advisories and interruptions', "Avis d'ébullition et interruptions"),
    icon: 'icon-water-service-interruption',
    color: '#2f7fa8',
  },
  roads: {
    name: text('Roadworks', 'Travaux routiers'),
    description: text('Closures and detours', 'Fermetures et détours'),
    icon: 'icon-construction',
    color: '#9a5b00',
  },
  snow: {
    name: text('Snow removal', 'Déneigement'),
    description: text('Winter parking and snow clearing', 'Stationnement hivernal et déneigement'),
    icon: 'icon-snowblower',
    color: '#526483',
  },
  culture: {
    name: text('Culture and leisure', 'Culture et loisirs'),
    description: text('Registration periods and activities', "Périodes d'inscription et activités"),
    icon: 'icon-theatre',
    color: '#7a3fb0',
  },
  council: {
    name: text('Town council', 'Conseil municipal'),
    description: text('Sittings and public notices', 'Séances et avis publics'),
    icon: 'icon-town-hall',
    color: '#3f7f1d',
  },
};

const day = 24 * 3600 * 1000;

export const categoryId = (town: Town, key: NoticeCategoryKey) => idOf(`${town.tag} notice category ${key}`);

export const categoryOf = (town: Town, key: NoticeCategoryKey, language: Language) => ({
  _id: categoryId(town, key),
  name: categories[key].name[language],
  description: categories[key].description[language],
  icon: categories[key].icon,
  color: categories[key].color,
  isEmergency: categories[key].isEmergency ?? false,
  isAutoSubscribed: key === 'emergency',
});

/** Also the ended ones, which those who were sent them can still read. */
export const noticesOf = (town: Town, language: Language) =>
  town.notices.map((notice) => ({
    id: idOf(`${town.tag} notice ${notice.title.en}`),
    title: notice.title[language],
    resume: notice.resume?.[language],
    description: notice.description[language],
    startDate: new Date(Date.now() - notice.daysAgo * day).toISOString(),
    endDate:
      notice.endsIn === undefined ? undefined : new Date(Date.now() + notice.endsIn * day).toISOString(),
    category: notice.category && categoryOf(town, notice.category, language),
  }));

export const activeNoticesOf = (town: Town, language: Language) =>
  noticesOf(town, language).filter(({ endDate }) => !endDate || Date.parse(endDate) > Date.now());
