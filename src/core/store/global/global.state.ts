import type { NavigationMenu, Organisation, ServiceState, SsoProvider } from '@models';
import { type CartState, initialCartState } from '../cart/cart.reducer';
import { type DonationsState, initialDonationsState } from '../donations/donations.reducer';
import { initialShopsState, type ShopsState } from '../shops/shops.reducer';

/** Loads that failed and that the start-up error page retries. */
export const PlatformError = {
  PROFILE: 'profile',
  CONFIGURATION: 'configuration',
  NAVIGATION: 'navigation',
  GET_CART: 'get_cart_error',
} as const;
export type PlatformError = (typeof PlatformError)[keyof typeof PlatformError];

export interface GlobalState extends CartState, DonationsState, ShopsState {
  organisations: Organisation[];
  /** The latest load of the list above failed. */
  organisationsFailed: boolean;
  /** The record of the current organisation could not be read, and there is none from before. */
  organisationFailed: boolean;
  sidenav: boolean;
  /** False once the host name resolved to one organisation. */
  isGenericUrl: boolean;
  errors: PlatformError[];
  isPushNotificationEnabled: boolean;
  globalLangs: string[];
  nuvikLogoUrls: { dark: string; light: string; app: string };
  organisation: Organisation;
  navigation: Partial<NavigationMenu>;
  navLoading: boolean;
  availableAuthProviders?: SsoProvider[];
  authProvidersFailed: boolean;
  services: ServiceState[];
  showChatbot: boolean;
  language?: string;
}

export const initialGlobalState: GlobalState = {
  organisations: [],
  organisationsFailed: false,
  organisationFailed: false,
  sidenav: true,
  isGenericUrl: true,
  errors: [],
  isPushNotificationEnabled: false,
  globalLangs: ['fr', 'en'],
  nuvikLogoUrls: {
    dark: 'assets/images/nuvik-logo.svg',
    light: 'assets/images/nuvik-logo-light.svg',
    app: 'assets/images/nuvik-app-logo.svg',
  },
  organisation: {},
  navigation: {},
  navLoading: false,
  authProvidersFailed: false,
  services: [],
  showChatbot: true,
  ...initialCartState,
  ...initialDonationsState,
  ...initialShopsState,
};
