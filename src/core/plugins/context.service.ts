import { inject, Injectable } from '@angular/core';
import { ExternalAuthService } from '@core/services/auth/external-auth.service';
import { GeoidService } from '@core/services/location/location.services';
import { type MessageOptions, MessageService } from '@core/services/message/message.service';
import { type PaymentDialogHandle, PaymentService } from '@core/services/payment/payment.service';
import { ReminderService } from '@core/services/reminder/reminder.service';
import { UserService } from '@core/services/user/user.service';
import { selectAppVersion } from '@core/store/app-update/app-update.selectors';
import { selectAccessToken, selectAuthOrg, selectRefreshToken } from '@core/store/auth/auth.selectors';
import * as GlobalActions from '@core/store/global/global.actions';
import * as global from '@core/store/global/global.selectors';
import * as UserActions from '@core/store/user/user.actions';
import { selectProfile, selectUserSubscriptions } from '@core/store/user/user.selectors';
import type { AddressSearch, LinkedAccount, OrganisationBounds, ProfileChanges } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import { first, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs';

type OrganisationSummary = Partial<OrganisationBounds> & { city?: string };

/** The sign-in provider of the current organisation, once both are known. */
const selectLinkChoice = createSelector(
  global.selectOrganisationTag,
  global.selectAvailableAuthProviders,
  (tag, providers) =>
    tag && providers ? { provider: providers.find(({ organisation }) => organisation === tag) } : undefined,
);

/** What the program offers to plug-ins. They are built apart, so the names and results here stay as they are. */
@Injectable({ providedIn: 'root' })
export class ContextService {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly messages = inject(MessageService);
  private readonly geoid = inject(GeoidService);
  private readonly userService = inject(UserService);
  private readonly paymentService = inject(PaymentService);
  private readonly reminders = inject(ReminderService);
  private readonly externalAuth = inject(ExternalAuthService);

  getAppVersion = () => this.store.select(selectAppVersion);
  getProfile = () => this.store.select(selectProfile);
  getUserSubscriptions = () => this.store.select(selectUserSubscriptions);
  getLanguage = () => this.store.select(global.selectLanguage);
  getOrganisationFeaturesConfiguration = () => this.store.select(global.selectFeatures);
  getOrganisationObs = () => this.store.select(global.selectOrganisation);
  getOrganisationTagFromAuth = () => this.store.select(selectAuthOrg);
  getOrganisationConfiguration = () => this.store.select(global.selectOrganisationConfiguration);
  getOrganisationBounds = () => this.store.select(global.selectOrganisationBounds);
  getAvailableLanguages = () => this.store.select(global.selectAvailableLanguages);
  getIsPushNotificationEnabled = () => this.store.select(global.selectIsPushNotificationEnabled);
  getAuthUserAccessToken = () => this.store.select(selectAccessToken);
  getAuthUserRefreshToken = () => this.store.select(selectRefreshToken);

  async getOrganisation(): Promise<OrganisationSummary> {
    const { tag, bounds } = await firstValueFrom(this.store.select(global.selectOrganisation));
    return { ...(tag && { city: tag }), ...bounds };
  }

  getAddressFromPosition = (latitude: number, longitude: number) =>
    this.geoid.getAddressFromPosition(latitude, longitude);
  searchAddress = (search: AddressSearch) => this.geoid.searchAddress(search);
  forceSearchAddress = (search: AddressSearch) => this.geoid.forceSearchAddress(search);
  searchAddressQuery = (text: string) => this.geoid.searchAddressQuery(text);
  forceSearchAddressQuery = (text: string) => this.geoid.forceSearchAddressQuery(text);

  uploadProfilePicture = (picture: File) => this.userService.uploadProfilePicture(picture);
  uploadFamilyProfilePicture = (memberId: string, picture: File) =>
    this.userService.uploadFamilyProfilePicture(memberId, picture);

  successMessage(message?: string, title?: string, options?: MessageOptions): void {
    this.messages.success(message, title, options);
  }

  warningMessage(message: string, title?: string, options?: MessageOptions): void {
    this.messages.warning(message, title, options);
  }

  infoMessage(message: string, title?: string, options?: MessageOptions): void {
    this.messages.info(message, title, options);
  }

  errorMessage(message: string, title?: string, options?: MessageOptions): void {
    this.messages.error(message, title, options);
  }

  userHasActiveParkingReminderChannel = () => this.reminders.userHasActiveParkingReminderChannel();

  openParkingReminderWarningOrSettingsDialog(): void {
    this.reminders.openParkingReminderWarningOrSettingsDialogs();
  }

  getNuvikPlusLogo(kind?: string): string {
    if (kind === 'app') return 'assets/images/nuvik-app-logo.svg';
    return kind === 'light' ? 'assets/images/nuvik-logo-light.svg' : 'assets/images/nuvik-logo.svg';
  }

  /** The refreshing operations answer every later value too, whoever asked for it. */
  refreshProfile() {
    this.store.dispatch(UserActions.getProfile());
    return this.actions$.pipe(
      ofType(UserActions.setProfile),
      map(({ profile }) => ({ ...profile, id: profile._id })),
    );
  }

  refreshOrganisation() {
    this.store.dispatch(GlobalActions.refreshOrganisation());
    return this.actions$.pipe(
      ofType(GlobalActions.setOrganisation),
      map(({ organisation }) => organisation),
    );
  }

  refreshOrganisationConfiguration() {
    this.store.dispatch(GlobalActions.getOrganisationConfiguration());
    return this.actions$.pipe(
      ofType(GlobalActions.setOrganisationConfiguration),
      map(({ configuration }) => configuration),
    );
  }

  setUserSubscriptions(subscriptions: unknown[]): void {
    this.store.dispatch(UserActions.setUserSubscriptions({ subscriptions }));
  }

  openCameraProfileError(error: string): void {
    this.store.dispatch(UserActions.openCameraError({ error }));
  }

  updateProfile(changes: ProfileChanges): void {
    this.store.dispatch(UserActions.updateProfile({ payload: changes }));
  }

  openPaymentDialog(title: string, total: number): PaymentDialogHandle {
    return this.paymentService.openPaymentDialog(title, total);
  }

  /** Emits the linked account, or nothing where the organisation has no sign-in provider. */
  openLinkAccountDialog(): Observable<LinkedAccount | undefined> {
    return this.store.select(selectLinkChoice).pipe(
      first(Boolean),
      switchMap(({ provider }) => (provider ? this.externalAuth.openDialog(provider) : of(undefined))),
    );
  }
}
