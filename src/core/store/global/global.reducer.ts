/*
 * Folds the actions of the global, sign-in, user and donation stores into one GlobalState,
 * including the members that carts, donations and shops own. ownReducer handles an action first,
 * then each part reducer gets the result and its answer is laid over the record. What is known of
 * the current organisation arrives in separate actions and is merged, so the answers may come in
 * different orders. Signing in, switching and signing out each clear a different share of the
 * state.
 */
import type { Organisation, OrganisationConfiguration, OrganisationRecord } from '@models';
import { type ActionReducer, createReducer, on } from '@ngrx/store';
import { loginSuccess, logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { cartReducer } from '../cart/cart.reducer';
import {
  donationsCartGetCartFailure,
  loadDonationOrganisationsFailure,
} from '../donations/donations.actions';
import { donationsReducer } from '../donations/donations.reducer';
import { shopsReducer } from '../shops/shops.reducer';
import { getProfileError, getProfileSuccess } from '../user/user.actions';
import * as GlobalActions from './global.actions';
import { type GlobalState, initialGlobalState, PlatformError } from './global.state';

/**
 * Appends without looking for duplicates: two failed menu loads in a row give ['navigation',
 * 'navigation']. removeError makes up for this by dropping every equal entry.
 */
const addError = (state: GlobalState, error: PlatformError): GlobalState => ({
  ...state,
  errors: [...state.errors, error],
});
/**
 * One later success clears all earlier failures of the same kind: ['navigation', 'profile',
 * 'navigation'] becomes ['profile'].
 */
const removeError = (state: GlobalState, error: PlatformError): GlobalState => ({
  ...state,
  errors: state.errors.filter((entry) => entry !== error),
});

/** The members that both forms of an organisation share. */
const commonMembers = (record?: OrganisationRecord): Organisation => ({
  id: record?._id,
  tag: record?.tag,
  logo: record?.logo,
  name: record?.name,
  subdomain: record?.subdomain,
  subscriptions: record?.subscriptions,
  taxes: record?.taxes,
  entryRoute: record?.entryRoute,
  mapZoom: record?.mapZoom,
  address: record?.address,
  configuredChannels: record?.configuredChannels,
  stateShortCode: record?.stateShortCode,
  areas: record?.areas,
  colour: record?.colour,
});

/**
 * Copies a fixed set of members, so a new configuration member has to be added here to reach the
 * state. features must stay out: setOrganisationFeaturesConfiguration stores it in the same
 * object, and listing it here would overwrite it with undefined when a configuration without
 * features arrives second.
 */
const configurationMembers = (configuration: OrganisationConfiguration): OrganisationConfiguration => ({
  name: configuration.name,
  lang: configuration.lang,
  support: configuration.support,
  family: configuration.family,
  subTypes: configuration.subTypes,
  tovanta: configuration.tovanta,
  request: configuration.request,
  primaryCard: configuration.primaryCard,
  cardPrint: configuration.cardPrint,
  modules: configuration.modules,
  welcomePage: configuration.welcomePage,
  consultation: configuration.consultation,
  contactInformation: configuration.contactInformation,
  frenchLanguageCharterBanner: configuration.frenchLanguageCharterBanner,
  profileOptions: configuration.profileOptions,
  colour: configuration.colour,
});

/** What belongs to a signed-in user's town. */
const noTown = { navigation: {}, services: [] } satisfies Partial<GlobalState>;

/**
 * setOrganisation lays the record over the current organisation: lang, configuration and
 * noticeCategories survive, while record members missing from the answer become undefined.
 * organisationFailed depends on the id: a failed refresh of { id: '7' } gives false, a failed
 * first load over {} gives true. On logout the organisation becomes {} if isGenericUrl is true and
 * stays otherwise, so setIsGenericUrl must have run before for a host to keep its town.
 */
const ownReducer = createReducer<GlobalState>(
  initialGlobalState,
  on(GlobalActions.setOrganisations, (state, { organisations }) => ({
    ...state,
    organisations: organisations.map((record) => ({ ...commonMembers(record), hidden: record.hidden })),
    organisationsFailed: false,
  })),
  on(GlobalActions.getOrganisationsError, (state) => ({ ...state, organisationsFailed: true })),
  on(GlobalActions.getOrganisationError, (state) => ({
    ...state,
    organisationFailed: !state.organisation.id,
  })),
  on(GlobalActions.setOrganisation, (state, { organisation }) => ({
    ...state,
    organisationFailed: false,
    organisation: { ...state.organisation, ...commonMembers(organisation), bounds: organisation?.bounds },
  })),
  on(GlobalActions.clearOrganisationAndOrganisationConfiguration, (state) => ({
    ...state,
    organisationFailed: false,
    organisation: {},
  })),
  on(GlobalActions.setOrganisationConfiguration, (state, { configuration }) => ({
    ...state,
    organisation: {
      ...state.organisation,
      name: configuration.name,
      lang: configuration.lang,
      configuration: { ...state.organisation.configuration, ...configurationMembers(configuration) },
    },
  })),
  on(GlobalActions.setOrganisationFeaturesConfiguration, (state, { features }) => ({
    ...state,
    organisation: {
      ...state.organisation,
      configuration: { ...state.organisation.configuration, features },
    },
  })),
  on(GlobalActions.setNoticeCategorie, (state, { noticeCategories }) => ({
    ...state,
    organisation: { ...state.organisation, noticeCategories },
  })),
  on(GlobalActions.setNavigation, (state, { navigation }) => ({
    ...state,
    navigation: {
      ...state.navigation,
      primary: [...(navigation.primary ?? [])],
      secondary: [...(navigation.secondary ?? [])],
      mobileLeftNavBar: [...(navigation.mobileLeftNavBar ?? [])],
      mobileRightNavBar: [...(navigation.mobileRightNavBar ?? [])],
    },
  })),
  on(GlobalActions.clearNavigation, (state) => ({ ...state, navigation: {} })),
  on(GlobalActions.startNavLoading, (state) => ({ ...state, navLoading: true })),
  on(GlobalActions.stopNavLoading, (state) => ({ ...state, navLoading: false })),
  on(GlobalActions.setIsGenericUrl, (state, { isGenericUrl }) => ({ ...state, isGenericUrl })),
  on(GlobalActions.setLanguage, (state, { language }) => ({ ...state, language })),
  on(GlobalActions.toggleSidenav, (state) => ({ ...state, sidenav: !state.sidenav })),
  on(GlobalActions.closeSidenav, (state) => ({ ...state, sidenav: false })),
  on(GlobalActions.setPushNotificationStatus, (state, { enabled }) => ({
    ...state,
    isPushNotificationEnabled: enabled,
  })),
  on(GlobalActions.getAvailableAuthProviders, (state) => ({ ...state, authProvidersFailed: false })),
  on(GlobalActions.getAvailableAuthProvidersError, (state) => ({ ...state, authProvidersFailed: true })),
  on(GlobalActions.setAvailableAuthProviders, (state, { providers }) => ({
    ...state,
    availableAuthProviders: providers,
  })),
  on(GlobalActions.updateAvailableAuthProviders, (state, { provider }) => ({
    ...state,
    availableAuthProviders: state.availableAuthProviders?.map((entry) =>
      entry.provider === provider.provider && entry.organisation === provider.organisation ? provider : entry,
    ),
  })),
  on(GlobalActions.setServices, (state, { services }) => ({ ...state, services })),
  on(GlobalActions.setShowChatbot, (state, { show }) => ({ ...state, showChatbot: show })),

  on(GlobalActions.getOrganisationConfigurationError, (state) =>
    addError(state, PlatformError.CONFIGURATION),
  ),
  on(GlobalActions.getOrganisationConfigurationSuccess, (state) =>
    removeError(state, PlatformError.CONFIGURATION),
  ),
  on(GlobalActions.getNavigationError, (state) => addError(state, PlatformError.NAVIGATION)),
  on(GlobalActions.getNavigationSuccess, (state) => removeError(state, PlatformError.NAVIGATION)),
  on(donationsCartGetCartFailure, (state) => addError(state, PlatformError.GET_CART)),
  on(loadDonationOrganisationsFailure, (state) => addError(state, PlatformError.CONFIGURATION)),
  on(getProfileError, (state) => addError(state, PlatformError.PROFILE)),
  on(getProfileSuccess, (state) => removeError(state, PlatformError.PROFILE)),
  // Everything is loaded anew: what failed for the last session must not lead to the error page.
  on(loginSuccess, (state) => ({ ...state, errors: [] })),
  on(switchOrganisationSuccess, (state) => ({ ...state, ...noTown, organisation: {}, errors: [] })),
  on(logout, (state) => ({
    ...state,
    ...noTown,
    // A town's own host keeps showing that town.
    organisation: state.isGenericUrl ? {} : state.organisation,
    availableAuthProviders: undefined,
  })),
);

/** Carts, donations and shops look after their own members of the record. */
const parts = [cartReducer, donationsReducer, shopsReducer];

/**
 * The reducers run in a chain: ownReducer sees the state as it was, cartReducer sees what
 * ownReducer made of it, and so on. ownReducer has to come first, because at start-up before is
 * undefined and it supplies initialGlobalState to the rest. If two reducers write the same member
 * for one action, the later one wins.
 */
export const globalReducer: ActionReducer<GlobalState> = (before, action) =>
  parts.reduce(
    (state, reducer) => {
      const part = reducer(state, action);
      // A part that returns the very object it was given has changed nothing, so the reference is
      // kept. When none of the reducers reacts, the old state object itself comes back and
      // selectors on it need not run again. A part may return only its own members; the spread
      // keeps the others.
      return part === state ? state : { ...state, ...part };
    },
    ownReducer(before, action),
  );
