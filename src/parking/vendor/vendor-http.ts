import { isPlainYes } from '@core/services/failure';
import { environment, privateSettings } from '@environments';
import type { UserProfile } from '@models';
import { catchError, type MonoTypeOperatorFunction, of, throwError } from 'rxjs';

/** The vendor reads JSON under this type only. */
export const formType = { 'Content-Type': 'application/x-www-form-urlencoded;charset=utf-8;' };

/** For what the program asks in its own name rather than the citizen's. */
export const vendorToken = { Authorization: `Bearer ${privateSettings.VESK_API_TOKEN}` };

/** Tags a path of the vendor's user API: each value put into it is encoded as one URI component. */
export const vendorUrl = (path: TemplateStringsArray, ...values: (string | number)[]): string =>
  environment.VEHICULE_URL + String.raw({ raw: path }, ...values.map(encodeURIComponent));

/** For requests whose answer is only a yes: it may be no JSON. */
export const whateverItSays = (): MonoTypeOperatorFunction<unknown> =>
  catchError((failure: unknown) => (isPlainYes(failure) ? of(undefined) : throwError(() => failure)));

/** What the vendor gets to know of a citizen: it has no use for the tokens of his saved cards. */
export const withoutCards = (profile: UserProfile): UserProfile => ({ ...profile, creditCards: undefined });
