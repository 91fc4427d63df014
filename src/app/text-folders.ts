/** Where the texts of a language lie in `assets/i18n/`; where two files hold the same one, the later wins. */
export const textFolders = [
  '',
  'modules/app-update/',
  'modules/news/',
  'modules/user-receipts/',
  'modules/user-cards/',
  'modules/user-subscriptions/',
  'modules/user-request-v2/',
  'modules/user-permit/',
  'modules/user-vehicule/',
];
