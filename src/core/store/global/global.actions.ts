/*
 * Declares the NgRx actions that carry the current organisation, its menu, the language, sign-in
 * providers and services into the global state. Most loads form a family: a plain request action,
 * which an effect answers either with a Success action without payload followed by a set action
 * holding the data, or with an Error action holding the failure. The reducer takes its data from
 * the set actions; where it handles a Success or Error action declared here, it changes just a
 * flag or the list of errors.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type {
  NavigationMenu,
  NoticeCategory,
  OrganisationConfiguration,
  OrganisationFeatures,
  OrganisationRecord,
  ServiceState,
  SsoProvider,
} from '@models';
import { createAction, props } from '@ngrx/store';

/**
 * Payload shared by the Error actions. The effects fill it with whatever catchError caught, and
 * showServerMessage$ passes it to firstMessage to find a text for the user.
 */
interface Failure {
  error: HttpErrorResponse;
}

export const getOrganisations = createAction('[Global] - Get Organisations');
/**
 * The one Success action here that carries the data itself: getOrgsSuccess$ turns it into
 * setOrganisations, which is what fills the state.
 */
export const getOrganisationsSuccess = createAction(
  '[Global] - Get Organisations Success',
  props<{ organisations: OrganisationRecord[] }>(),
);
export const getOrganisationsError = createAction('[Global] - Get Organisations Error', props<Failure>());
export const setOrganisations = createAction(
  '[Global] - Set Organisations',
  props<{ organisations: OrganisationRecord[] }>(),
);
/**
 * Reads the record without needing a tag from the store. It shares its Success and Error actions
 * with refreshOrganisation.
 */
export const getOrganisation = createAction('[Global] - Get Organisation');
export const getOrganisationSuccess = createAction('[Global] - Get Organisation Success');
export const getOrganisationError = createAction('[Global] - Get Organisation Error', props<Failure>());
export const refreshOrganisation = createAction('[Global] - Refresh Organisation');
/**
 * An undefined organisation is allowed: it blanks the members copied from the record but leaves
 * configuration, languages and notice categories in place.
 */
export const setOrganisation = createAction(
  '[Global] - Set Organisation',
  props<{ organisation: OrganisationRecord | undefined }>(),
);
export const setIsGenericUrl = createAction(
  '[Global] - Set Is Generic Url',
  props<{ isGenericUrl: boolean }>(),
);
/**
 * Empties the organisation altogether, unlike setOrganisation with undefined: configuration and
 * notice categories go too.
 */
export const clearOrganisationAndOrganisationConfiguration = createAction(
  '[Global] - Clear Organisation & Organisation Configuration',
);
export const navigateToEntryRoute = createAction('[Global] - Navigate to Entry Route');
export const getOrganisationConfiguration = createAction('[Global] - Get Organisation Configuration');
export const getOrganisationConfigurationSuccess = createAction(
  '[Global] - Get Organisation Configuration Success',
);
export const getOrganisationConfigurationError = createAction(
  '[Global] - Get Organisation Configuration Error',
  props<Failure>(),
);
export const setOrganisationConfiguration = createAction(
  '[Global] - Set Organisation Configuration',
  props<{ configuration: OrganisationConfiguration }>(),
);
export const getOrganisationFeaturesConfiguration = createAction(
  '[Global] - Get Organisation Features Configuration',
);
export const getOrganisationFeaturesConfigurationSuccess = createAction(
  '[Global] - Get Organisation Features Configuration Success',
);
export const getOrganisationFeaturesConfigurationError = createAction(
  '[Global] - Get Organisation Features Configuration Error',
  props<Failure>(),
);
export const setOrganisationFeaturesConfiguration = createAction(
  '[Global] - Set Organisation Features Configuration',
  props<{ features: OrganisationFeatures }>(),
);
export const getOrganisationNoticeCategories = createAction('[Global] - Get Organisation Notice Categories');
export const getOrganisationNoticeCategoriesSuccess = createAction(
  '[Global] - Get Organisation Notice Categories Success',
);
export const getOrganisationNoticeCategoriesError = createAction(
  '[Global] - Get Organisation Notice Categories Error',
  props<Failure>(),
);
export const setNoticeCategorie = createAction(
  '[Global] - Set Notice Categorie',
  props<{ noticeCategories: NoticeCategory[] }>(),
);
export const getNavigation = createAction('[Global] - Get Navigation');
export const getNavigationSuccess = createAction('[Global] - Get Navigation Success');
export const getNavigationError = createAction('[Global] - Get Navigation Error', props<Failure>());
/**
 * The menu may be partial: a list missing from the payload is stored as an empty list, not kept
 * from the previous menu.
 */
export const setNavigation = createAction(
  '[Global] - Set navigation',
  props<{ navigation: Partial<NavigationMenu> }>(),
);
export const clearNavigation = createAction('[Global] - Clear Navigation');
/**
 * Sent by getNavigation$ before it even looks up the tag, so navLoading also covers the wait for a
 * signed-in organisation.
 */
export const startNavLoading = createAction('[Global] - Start Nav Loading');
export const stopNavLoading = createAction('[Global] - Stop Nav Loading');
export const initLanguage = createAction('[Global] - Init language');
export const initLanguageFromMobile = createAction('[Global] - Init language from mobile');
export const setLanguage = createAction('[Global] - Set language', props<{ language: string }>());
export const saveLanguage = createAction('[Global] - Save language', props<{ language: string }>());
export const resetLanguage = createAction('[Global] - Reset language');
export const toggleSidenav = createAction('[Global] - Toggle Sidenav');
export const closeSidenav = createAction('[Global] - Close Sidenav');
export const setPushNotificationStatus = createAction(
  '[Global] - Set Push Notification Status',
  props<{ enabled: boolean }>(),
);
export const getAvailableAuthProviders = createAction('[Global] - Get Available Auth Providers');
export const getAvailableAuthProvidersSuccess = createAction(
  '[Global] - Get Available Auth Providers Success',
);
export const getAvailableAuthProvidersError = createAction(
  '[Global] - Get Available Auth Providers Error',
  props<Failure>(),
);
export const setAvailableAuthProviders = createAction(
  '[Global] - Set Available Auth Providers',
  props<{ providers: SsoProvider[] }>(),
);
/**
 * Swaps in one provider, matched on both provider and organisation. With no match, or no list
 * loaded yet, nothing is added.
 */
export const updateAvailableAuthProviders = createAction(
  '[Global] - Update Available Auth Providers',
  props<{ provider: SsoProvider }>(),
);
export const getServices = createAction('[Global] - Get Services');
export const getServicesSuccess = createAction('[Global] - Get Services Success');
export const getServicesError = createAction('[Global] - Get Services Error', props<Failure>());
export const setServices = createAction('[Global] - Set Services', props<{ services: ServiceState[] }>());
export const setShowChatbot = createAction('[Global] - Set Show Chatbot', props<{ show: boolean }>());
