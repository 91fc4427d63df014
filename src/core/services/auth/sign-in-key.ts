import { type SignInRecord, toAuthInfo } from '@core/store/auth/sign-in-record';

/** Where all tabs keep the sign-in record. */
export const signInKey = 'nuvik-auth';
export const clockLeadKey = 'nuvik-clock-lead';

export const storeSignIn = (storage: Storage, { authInfo, clockLead = 0 }: SignInRecord): void => {
  const text = JSON.stringify(toAuthInfo(authInfo));
  // A tab may see the storage a little late: writing back what it read could undo another tab's refresh.
  if (text === storage.getItem(signInKey)) return;
  storage.setItem(clockLeadKey, String(clockLead));
  storage.setItem(signInKey, text);
};
