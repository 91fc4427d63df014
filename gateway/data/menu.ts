import { text, type Language, type Text } from '../values/text';

const item = (
  path: string,
  icon: string,
  en: string,
  fr: string,
): { path: string; icon: string; text: Text } => ({
  path,
  icon,
  text: text(en, fr),
});

const items = {
  home: item('/', 'icon-home', 'Home', 'Accueil'),
  card: item('/card', 'icon-my-card', 'My card', 'Ma carte'),
  news: item('/news', 'icon-megaphone-1', 'Local news', 'Nouvelles locales'),
  notices: item('/alerts-notifications', 'icon-notifications', 'Alerts and notices', 'Avis et alertes'),
  requests: item('/requests-v2', 'icon-requests', 'Requests', 'Requêtes'),
  classicRequests: item('/requests', 'icon-requests', 'Requests', 'Requêtes'),
  services: item('/services', 'icon-services-status', 'Municipal services', 'Services municipaux'),
  collections: item('/collections', 'icon-recycling', 'Waste collections', 'Collectes'),
  events: item('/events', 'icon-calendar', 'Events', 'Événements'),
  calendar: item('/calendar', 'icon-calendar', 'Calendar', 'Calendrier'),
  cityCalendar: item('/ostravel/calendar', 'icon-calendar', 'Calendar', 'Calendrier'),
  subscriptions: item('/subscriptions', 'icon-activities', 'Subscriptions', 'Abonnements'),
  donations: item('/donations', 'icon-favorite', 'Donations', 'Dons'),
  tickets: item('/tickets', 'icon-coupon-cut', 'Tickets', 'Tickets'),
  parking: item('/parking', 'icon-parking-meter', 'Street parking', 'Stationnement sur rue'),
  permits: item('/parking-permit', 'icon-parking-zone', 'Parking permits', 'Permis de stationnement'),
  permitPortal: item('/pgpermit', 'icon-office-file-pdf', 'Permits', 'Permis'),
  vehicles: item('/vehicles', 'icon-car', 'My vehicles', 'Mes véhicules'),
  businesses: item('/businesses', 'icon-shop', 'Local businesses', 'Commerces locaux'),
  consultations: item('/consultations', 'icon-consultation', 'Consultations', 'Consultations'),
  resources: item('/resources', 'icon-link', 'Resources', 'Ressources'),
  family: item('/family', 'icon-family', 'My family', 'Ma famille'),
  payments: item('/payments', 'icon-receipt', 'Transactions', 'Transactions'),
  profile: item('/profile', 'icon-user-profile', 'My profile', 'Mon profil'),
  preferences: item('/preferences', 'icon-city', 'My cities', 'Mes villes'),
  settings: item('/profile/settings', 'icon-setting', 'Notification settings', 'Paramètres de notification'),
  logout: item('/logout', 'icon-logout', 'Log out', 'Déconnexion'),
};

export type MenuKey = keyof typeof items;

export function menuOf(
  primary: MenuKey[],
  mobile: { left?: MenuKey[]; right?: MenuKey[] } = { left: ['home', 'notices'], right: ['news', 'profile'] },
  language: Language,
) {
  const list = (keys?: MenuKey[]) => keys?.map((key) => ({ ...items[key], text: items[key].text[language] }));
  return {
    primary: list(primary),
    secondary: list(['profile', 'preferences', 'settings', 'logout']),
    mobileLeftNavBar: list(mobile.left),
    mobileRightNavBar: list(mobile.right),
  };
}
