import { provideStoreDevtools } from '@ngrx/store-devtools';

/** Copies a record with every member named `password` masked, however deep it lies. */
const maskPasswords = <Value>(value: Value): Value => {
  if (!value || typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(maskPasswords) as Value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      name === 'password' ? '••••••' : maskPasswords(member),
    ]),
  ) as Value;
};

/** The developers' view of the store: the last 25 states. Production builds leave it out. */
export const storeInspector = provideStoreDevtools({
  maxAge: 25,
  connectInZone: false,
  actionSanitizer: maskPasswords,
  stateSanitizer: maskPasswords,
});
