/** The deployment settings; one record per stage, chosen when the program is built. */
export interface Settings {
  production: boolean;
  /** Names the deployment stage in analytics events and embedded pages. */
  label: string;
  /** For plug-ins; the program itself does not read it. */
  mock: boolean;
  /** Measurement id of Google Analytics 4; empty turns analytics off. */
  gaTrackingId: string;
  /** The platform's gateway, without a "/" at the end. */
  API_GATEWAY_URL: string;
  /** The list of plug-ins, a JSON file that the program reads at its start. */
  MOD_CONFIG_URL: string;
  /** For plug-ins: the calendar service. */
  API_CALENDAR_URL: string;
  /** Pictures shared by all organisations; ends with a "/". */
  ASSETS_URL: string;
  /** The parking vendor's action endpoint. */
  PARKING_API_URL: string;
  /** The parking vendor's users and vehicles; ends with a "/". */
  VEHICULE_URL: string;
  /** Where the gateway takes payments for parking, and ends a parking before its time. */
  PARKING_PAYMENT_URL: string;
  PARKING_RELEASE_URL: string;
  /** The parking vendor's permit baskets and catalogues: of towns, and of the university. */
  BASKET_URL: string;
  PERMIT_URL: string;
  BASKET_URL_QORA: string;
  PERMIT_URL_QORA: string;
  /** Where "maps/" and a zone's name show the way to it; without a "/" at the end. */
  ZONE_MAP_LINK_BASE: string;
  /** The university's parking regulations, a document. */
  PARKING_RULES_URL_QORA: string;
  /** The public calendar of the town OSTRAVEL, a page made for embedding. */
  OSTRAVEL_CALENDAR_FR_URL: string;
  OSTRAVEL_CALENDAR_EN_URL: string;
  /** For plug-ins: the payment provider's public key. */
  PAYSAFE_API_KEY: string;
}

/** Deployment values that the program keeps to itself: plug-ins are not offered them. */
export interface PrivateSettings {
  /** The payment vault's public key. */
  SPREEDLY_ENVIRONMENT_KEY: string;
  /** The payment vault's hosted-field script. */
  SPREEDLY_SCRIPT_URL: string;
  /** The parking vendor's service token. Whoever loads the program can read it. */
  VESK_API_TOKEN: string;
  /** The program's public web address on the generic host. */
  WEB_URL: string;
  /** Domains whose hosts serve this program, each with its port if it has one; sign-ins are handed over between them only. */
  platformHosts: readonly string[];
  /** Hosts whose web addresses open in the phone app. */
  deepLinkHosts: readonly string[];
  /** Origins that plug-in scripts may come from, besides the program's own. */
  trustedPluginHosts: readonly string[];
  /** Where citizens write for help with the program. */
  SUPPORT_EMAIL: string;
  /** A map's search page, up to the place that is looked for. */
  mapSearchUrl: string;
  /** Raster tiles of a light base map, with the placeholders {s}, {z}, {x}, {y} and {r}. */
  mapTileUrl: string;
  /** Who made the map and who delivers its tiles, as HTML with links. */
  mapAttribution: string;
  mapTileAttribution: string;
  /** The phone apps' pages in the stores. */
  iosLink: string;
  androidLink: string;
  /** Google's script, loaded once `gaTrackingId` is set. */
  analyticsScriptUrl: string;
  /** The chat vendor's widget script; empty turns the chat off. */
  chatWidgetScriptUrl: string;
  /** Chat widget ids by organisation tag. */
  chatWidgetIds: Readonly<Record<string, string>>;
}
