/*
 * Reads GlobalState for the rest of the app. The selectors form a tree: the whole slice first,
 * then the organisation, its configuration and the features in it, and beside that the menu, with
 * small selectors for single members at the ends. createSelector runs a projector again only when
 * an input changes, so a selector that returns a stored reference emits nothing new when other
 * members change. The tag selector alone also draws on the sign-in state.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { selectSignedInOrg } from '../auth/auth.selectors';
import type { GlobalState } from './global.state';

/**
 * One shared array, so selectAvailableLanguages returns the same reference as long as there is no
 * language list; a fresh [] would count as a change after each update of the organisation.
 * Receivers must not modify it.
 */
const none: string[] = [];

/**
 * The key has to equal the name under which globalReducer is registered; otherwise the slice is
 * undefined and the selectors that destructure it throw.
 */
export const selectGlobalState = createFeatureSelector<GlobalState>('global');

export const selectVisibleOrganisations = createSelector(selectGlobalState, ({ organisations }) =>
  organisations.filter(({ hidden }) => !hidden),
);
export const selectOrganisationsFailed = createSelector(
  selectGlobalState,
  (global) => global.organisationsFailed,
);
/**
 * Hidden organisations count as well: a list holding only hidden ones gives true here and [] from
 * selectVisibleOrganisations.
 */
export const selectHasOrganisations = createSelector(
  selectGlobalState,
  ({ organisations }) => organisations.length > 0,
);
/** The list of organisations is still on its way. */
export const selectOrganisationsPending = createSelector(
  selectHasOrganisations,
  selectOrganisationsFailed,
  (hasOrganisations, failed) => !hasOrganisations && !failed,
);
/**
 * The state holds {} when no organisation is known, so the selectors built on this read its
 * members without a null check.
 */
export const selectOrganisation = createSelector(selectGlobalState, (global) => global.organisation);
export const selectOrganisationFailed = createSelector(
  selectGlobalState,
  (global) => global.organisationFailed,
);
/** The sign-in names the organisation too: what needs only the tag works without the organisation's record. */
export const selectOrganisationTag = createSelector(
  selectOrganisation,
  selectSignedInOrg,
  (organisation, signedInOrg) => organisation.tag ?? signedInOrg,
);
export const selectOrganisationName = createSelector(selectOrganisation, (organisation) => organisation.name);
/**
 * Bounds come with setOrganisation alone; the entries of the organisations list do not have them.
 */
export const selectOrganisationBounds = createSelector(
  selectOrganisation,
  (organisation) => organisation.bounds,
);
export const selectOrganisationAreas = createSelector(
  selectOrganisation,
  (organisation) => organisation.areas,
);
/** Absent until the organisation has loaded. */
export const selectConfiguredChannels = createSelector(
  selectOrganisation,
  (organisation) => organisation.configuredChannels ?? (organisation.id ? [] : undefined),
);
export const selectOrganisationNoticeCategories = createSelector(
  selectOrganisation,
  (organisation) => organisation.noticeCategories,
);
export const selectAvailableLanguages = createSelector(
  selectOrganisation,
  (organisation) => organisation.lang?.available ?? none,
);

/**
 * A value here does not prove that the configuration has loaded: if the features arrive first, it
 * is { features } and nothing else. Modules, contact information and profile options can then
 * still be undefined.
 */
export const selectOrganisationConfiguration = createSelector(
  selectOrganisation,
  (organisation) => organisation.configuration,
);
export const selectModules = createSelector(
  selectOrganisationConfiguration,
  (configuration) => configuration?.modules,
);
export const selectContactInformation = createSelector(
  selectOrganisationConfiguration,
  (configuration) => configuration?.contactInformation,
);
export const selectContactWebsite = createSelector(selectContactInformation, (contact) => contact?.website);
export const selectProfileOptions = createSelector(
  selectOrganisationConfiguration,
  (configuration) => configuration?.profileOptions,
);
export const selectFeatures = createSelector(
  selectOrganisationConfiguration,
  (configuration) => configuration?.features,
);
export const selectPgRequetesIframe = createSelector(
  selectFeatures,
  (features) => features?.requests?.pgRequetesIframe,
);
export const selectPgPermit = createSelector(selectFeatures, (features) => features?.pgpermit);

/**
 * Starts as {}, so each list is undefined until the first setNavigation, and [] when the loaded
 * menu lacks it.
 */
const selectNavigation = createSelector(selectGlobalState, (global) => global.navigation);
export const selectNavigationPrimary = createSelector(selectNavigation, (menu) => menu.primary);
export const selectNavigationSecondary = createSelector(selectNavigation, (menu) => menu.secondary);
export const selectMobileLeftNavBar = createSelector(selectNavigation, (menu) => menu.mobileLeftNavBar);
export const selectMobileRightNavBar = createSelector(selectNavigation, (menu) => menu.mobileRightNavBar);

export const selectNavLoading = createSelector(selectGlobalState, (global) => global.navLoading);
export const selectSidenav = createSelector(selectGlobalState, (global) => global.sidenav);
export const selectIsGenericUrl = createSelector(selectGlobalState, (global) => global.isGenericUrl);
export const selectErrors = createSelector(selectGlobalState, (global) => global.errors);
export const selectIsPushNotificationEnabled = createSelector(
  selectGlobalState,
  (global) => global.isPushNotificationEnabled,
);
export const selectGlobalLangs = createSelector(selectGlobalState, (global) => global.globalLangs);
/**
 * Undefined means not loaded yet or signed out, [] means loaded without providers. A failed load
 * leaves an earlier list in place, so selectAuthProvidersFailed has to be read separately.
 */
export const selectAvailableAuthProviders = createSelector(
  selectGlobalState,
  (global) => global.availableAuthProviders,
);
export const selectAuthProvidersFailed = createSelector(
  selectGlobalState,
  (global) => global.authProvidersFailed,
);
export const selectServices = createSelector(selectGlobalState, (global) => global.services);
export const selectShowChatbot = createSelector(selectGlobalState, (global) => global.showChatbot);
/**
 * Unset until setLanguage runs; the menu and provider loads hold back until it has a value.
 */
export const selectLanguage = createSelector(selectGlobalState, (global) => global.language);
export const selectLogoUrls = createSelector(selectGlobalState, (global) => global.nuvikLogoUrls);
export const selectDarkLogoUrl = createSelector(selectLogoUrls, (logos) => logos.dark);
