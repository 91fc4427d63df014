/** The deployment settings; one record per stage, chosen when the program is built. */
export interface Settings {
  production: boolean;
  /** Names the deployment stage in analytics events and embedded pages. */
  label: string;
  mock: boolean;
  /** Measurement id of Google Analytics 4; empty turns analytics off. */
  gaTrackingId: string;
  API_GATEWAY_URL: string;
  MOD_CONFIG_URL: string;
  API_CALENDAR_URL: string;
  ASSETS_URL: string;
  PARKING_API_URL: string;
  VEHICULE_URL: string;
  PARKING_PAYMENT_URL: string;
  PARKING_RELEASE_URL: string;
  BASKET_URL: string;
  PERMIT_URL: string;
  BASKET_URL_QORA: string;
  PERMIT_URL_QORA: string;
  PAYSAFE_API_KEY: string;
}

/** Deployment values that the program keeps to itself: plug-ins are not offered them. */
export interface PrivateSettings {
  SPREEDLY_ENVIRONMENT_KEY: string;
  /** The payment vault's hosted-field script. */
  SPREEDLY_SCRIPT_URL: string;
  VESK_API_TOKEN: string;
  /** The program's public web address on the generic host. */
  WEB_URL: string;
  /** Domains whose hosts serve this program; sign-ins are handed over between them only. */
  platformHosts: readonly string[];
  /** Hosts whose web addresses open in the phone app. */
  deepLinkHosts: readonly string[];
  /** Origins that plug-in scripts may come from, besides the program's own. */
  trustedPluginHosts: readonly string[];
  iosLink: string;
  androidLink: string;
  analyticsScriptUrl: string;
  /** The chat vendor's widget script; empty turns the chat off. */
  chatWidgetScriptUrl: string;
  /** Chat widget ids by organisation tag. */
  chatWidgetIds: Readonly<Record<string, string>>;
}
