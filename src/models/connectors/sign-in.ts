/** How an external sign-in provider takes the credentials. */
export enum SSOProviderBehavior {
  ExternalRedirect = 'ExternalRedirect',
  LoginForm = 'LoginForm',
}

export enum oAuth2CodeChallengeMethod {
  S256 = 'S256',
  plain = 'plain',
}
