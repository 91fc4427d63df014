import type { PrivateSettings, Settings } from './settings';

/** The local platform listens on the two ports after the one that serves the program. */
const port = Number(globalThis.location?.port) || 8080;
/**
 * The port has been made a number above; as text, "4200" + 1 would give "42001".
 */
const gateway = `http://localhost:${port + 1}`;
/**
 * One server plays the parts that production spreads over several hosts, told apart by their
 * paths.
 */
const outside = `http://localhost:${port + 2}`;

/** A developer's machine: everything runs against the local platform. */
export const environment: Settings = {
  production: false,
  label: 'localhost',
  mock: false,
  gaTrackingId: '',
  API_GATEWAY_URL: gateway,
  MOD_CONFIG_URL: `${outside}/fe-widgets/prod/user/user-plugins-config.json`,
  API_CALENDAR_URL: `${outside}/apis`,
  ASSETS_URL: `${outside}/images/prod/`,
  PARKING_API_URL: `${outside}/parking/exec`,
  VEHICULE_URL: `${outside}/api/vesk/user/`,
  PARKING_PAYMENT_URL: `${gateway}/payments`,
  PARKING_RELEASE_URL: `${gateway}/payments/parking/release`,
  BASKET_URL: `${outside}/api/nuvikpermit`,
  PERMIT_URL: `${outside}/api/nuvikpermit?action=getItems&clear=1&user=`,
  BASKET_URL_QORA: `${outside}/api/qoraPermit`,
  PERMIT_URL_QORA: `${outside}/api/qoraPermit?action=getItems&clear=1&user=`,
  ZONE_MAP_LINK_BASE: `${outside}/embedded`,
  PARKING_RULES_URL_QORA: `${outside}/embedded/fr/parking-rules`,
  OSTRAVEL_CALENDAR_FR_URL: `${outside}/embedded/fr/city-calendar`,
  OSTRAVEL_CALENDAR_EN_URL: `${outside}/embedded/en/city-calendar`,
  PAYSAFE_API_KEY: '',
};

/**
 * WEB_URL and platformHosts carry the page's port, so they stay right when the program is served
 * on another one. The tile address has no {s}, as there is a single tile server here.
 */
export const privateSettings: PrivateSettings = {
  SPREEDLY_ENVIRONMENT_KEY: 'local-vault',
  SPREEDLY_SCRIPT_URL: `${outside}/vault/iframe-v1.min.js`,
  VESK_API_TOKEN: '6f1d2c1e-0b7a-4c55-9d0e-2f4f6a1c8b90',
  WEB_URL: `http://localhost:${port}`,
  platformHosts: [`localhost:${port}`],
  deepLinkHosts: ['app.nuvik.localhost'],
  trustedPluginHosts: [outside],
  SUPPORT_EMAIL: 'support@nuvik.example',
  mapSearchUrl: 'https://www.google.com/maps/search/?api=1&query=',
  mapTileUrl: `${outside}/tiles/{z}/{x}/{y}{r}.svg`,
  mapAttribution: '© <a href="https://www.openstreetmap.org/copyright">OpenStreetMap</a>',
  mapTileAttribution: `© <a href="${outside}">nuvik</a>`,
  iosLink: `${outside}/store/ios`,
  androidLink: `${outside}/store/android`,
  analyticsScriptUrl: 'https://www.googletagmanager.com/gtag/js',
  chatWidgetScriptUrl: '',
  chatWidgetIds: {},
};
