import type { HttpErrorResponse } from '@angular/common/http';
import type {
  AuthInfo,
  Credentials,
  Organisation,
  SwitchOrganisationAnswer,
  TokenCredentials,
} from '@models';
import { createAction, props } from '@ngrx/store';
import type { SignInRecord } from './sign-in-record';

interface Failure {
  error: HttpErrorResponse;
}

export const clearAuthState = createAction('[Auth] - Clear Auth State');
/** Whoever signs in or changes towns is signed in in new tabs, too; a renewal changes nothing about who that is. */
export const setAuthInfo = createAction(
  '[Auth] - Set Auth Info',
  props<SignInRecord & { isRenewal?: boolean }>(),
);

export const login = createAction('[Auth] - Login', props<{ credentials: Credentials }>());
export const loginSuccess = createAction('[Auth] - Login Success');
export const loginError = createAction('[Auth] - Login Error', props<Failure>());

export const refresh = createAction('[Auth] - Refresh');
export const refreshSuccess = createAction('[Auth] - Refresh Success');
export const refreshError = createAction('[Auth] - Refresh Error', props<Failure>());

export const logout = createAction('[Auth] - Logout');

export const requestPasswordReset = createAction(
  '[Auth] - Request Password Reset',
  props<{ email: string }>(),
);
export const requestPasswordResetSuccess = createAction('[Auth] - Request Password Reset Success');
export const requestPasswordResetError = createAction(
  '[Auth] - Request Password Reset Error',
  props<Failure>(),
);

export const changePassword = createAction(
  '[Auth] - Change Password',
  props<{ credentials: TokenCredentials }>(),
);
export const changePasswordSuccess = createAction('[Auth] - Change Password Success');
export const changePasswordError = createAction('[Auth] - Change Password Error', props<Failure>());

export const confirmAccount = createAction('[Auth] - Confirm Account', props<{ token: string }>());
export const confirmAccountSuccess = createAction('[Auth] - Confirm Account Success');
export const confirmAccountError = createAction('[Auth] - Confirm Account Error', props<Failure>());

export const retryConfirmAccount = createAction('[Auth] - Retry confirm Account', props<{ token: string }>());
export const retryConfirmAccountSuccess = createAction('[Auth] - Retry Confirm Account Success');
export const retryConfirmAccountError = createAction(
  '[Auth] - Retry confirm Account Error',
  props<Failure>(),
);

export const changePasswordConfirmAccount = createAction(
  '[Auth] - Change Password Confirm Account',
  props<{ credentials: TokenCredentials }>(),
);
export const changePasswordConfirmAccountSuccess = createAction(
  '[Auth] - Change Password Confirm Account Success',
);
export const changePasswordConfirmAccountError = createAction(
  '[Auth] - Change Password Confirm Account Error',
  props<Failure>(),
);

export const importUserCreatePassword = createAction(
  '[Auth] - Import User Create Password',
  props<{ credentials: TokenCredentials }>(),
);
export const importUserCreatePasswordSuccess = createAction('[Auth] - Import User Create Password Success');
export const importUserCreatePasswordError = createAction(
  '[Auth] - Import User Create Password Error',
  props<Failure>(),
);

export const switchOrganisationAction = createAction(
  '[Auth] - Switch Organisation action',
  props<{ authInfo: AuthInfo }>(),
);
export const switchOrganisationSuccess = createAction('[Auth] - Switch Organisation Success');
export const switchOrganisationError = createAction(
  '[Auth] - Switch Organisation Error',
  props<{ error: unknown }>(),
);

export const startSwitchOrganisationAction = createAction(
  '[Auth] - Start Switch Organisation action',
  props<{ organisation: Organisation }>(),
);
export const startSwitchOrganisationSuccess = createAction(
  '[Auth] - Start Switch Organisation Success',
  props<{ response: SwitchOrganisationAnswer }>(),
);
/** The chosen organisation's own host takes over. */
export const leaveForOrganisation = createAction(
  '[Auth] - Leave For Organisation',
  props<{ address: string }>(),
);
export const startSwitchOrganisationError = createAction(
  '[Auth] - Start Switch Organisation Error',
  props<Failure>(),
);
