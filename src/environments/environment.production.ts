/*
 * Holds the values of the production stage in two records, split by whether plug-ins may be
 * offered them. Addresses at the gateway and at the parking vendor are built from one constant
 * each, so a move to another host is a change in one place.
 */
import type { PrivateSettings, Settings } from './settings';

/**
 * Without a "/" at the end, because the paths below bring their own.
 */
const gateway = 'https://gateway.nuvik.example';
/**
 * Also listed in trustedPluginHosts, which takes origins. A path added here would therefore change
 * more than the vendor's endpoints.
 */
const vendor = 'https://parking.nuvik.example';

/**
 * The id is encoded because it holds an "@", which becomes "%40" in the query. The time zone is
 * written in encoded form already and must not be encoded a second time. Both language versions
 * differ in their id alone.
 */
const cityCalendar = (id: string) =>
  'https://calendar.google.com/calendar/embed?wkst=1&bgcolor=%23ffffff&ctz=America%2FToronto' +
  `&src=${encodeURIComponent(id)}&showTz=0&showTabs=0&showPrint=0&showDate=1&showNav=1&showCalendars=0`;

/** What the shipped program is built with: set each value for the deployment. */
export const environment: Settings = {
  production: true,
  label: 'prod',
  mock: false,
  gaTrackingId: '',
  API_GATEWAY_URL: gateway,
  MOD_CONFIG_URL: 'https://files.nuvik.example/fe-widgets/prod/user/user-plugins-config.json',
  API_CALENDAR_URL: 'https://calendar.nuvik.example/apis',
  ASSETS_URL: 'https://assets.nuvik.example/images/prod/',
  PARKING_API_URL: `${vendor}/exec`,
  VEHICULE_URL: `${vendor}/api/vesk/user/`,
  PARKING_PAYMENT_URL: `${gateway}/payments`,
  PARKING_RELEASE_URL: `${gateway}/payments/parking/release`,
  BASKET_URL: `${vendor}/api/nuvikpermit`,
  PERMIT_URL: `${vendor}/api/nuvikpermit?action=getItems&clear=1&user=`,
  BASKET_URL_QORA: `${vendor}/api/qoraPermit`,
  PERMIT_URL_QORA: `${vendor}/api/qoraPermit?action=getItems&clear=1&user=`,
  ZONE_MAP_LINK_BASE: 'https://maps.nuvik.example',
  PARKING_RULES_URL_QORA: 'https://www.qora.example/stationnement/reglement.pdf',
  OSTRAVEL_CALENDAR_FR_URL: cityCalendar('calendrier@ostravel.example'),
  OSTRAVEL_CALENDAR_EN_URL: cityCalendar('calendar@ostravel.example'),
  PAYSAFE_API_KEY: '',
};

/**
 * The host lists differ in form: platformHosts names a domain, deepLinkHosts a full host name, and
 * trustedPluginHosts an origin with its scheme.
 */
export const privateSettings: PrivateSettings = {
  SPREEDLY_ENVIRONMENT_KEY: '',
  SPREEDLY_SCRIPT_URL: 'https://core.spreedly.com/iframe/iframe-v1.min.js',
  VESK_API_TOKEN: '',
  WEB_URL: 'https://plus.nuvik.example',
  platformHosts: ['nuvik.example'],
  deepLinkHosts: ['plus.nuvik.example'],
  trustedPluginHosts: [vendor],
  SUPPORT_EMAIL: 'support@nuvik.example',
  mapSearchUrl: 'https://www.google.com/maps/search/?api=1&query=',
  mapTileUrl: 'https://{s}.tiles.nuvik.example/light_all/{z}/{x}/{y}{r}.png',
  mapAttribution: '© <a href="https://www.openstreetmap.org/copyright">OpenStreetMap</a>',
  mapTileAttribution: '© <a href="https://nuvik.example">nuvik</a>',
  iosLink: 'https://apps.apple.com/app/nuvik',
  androidLink: 'https://play.google.com/store/apps/details?id=example.nuvik.app',
  analyticsScriptUrl: 'https://www.googletagmanager.com/gtag/js',
  chatWidgetScriptUrl: '',
  chatWidgetIds: {},
};
