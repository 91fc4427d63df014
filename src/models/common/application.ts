/** The kind of client, sent with every gateway request. */
export enum ApplicationType {
  user = 'user',
  admin = 'admin',
  mobile = 'mobile',
  superadmin = 'superadmin',
}

export enum DeviceType {
  ANDROID = 'ANDROID',
  IOS = 'IOS',
}

/**
 * Bare language codes without a region, so 'fr' here does not equal the 'fr-CA' of NewsLanguage.
 */
export enum NuvikLang {
  DE = 'de',
  EN = 'en',
  ES = 'es',
  FR = 'fr',
}

export enum Env {
  LOCALHOST = 'LOCALHOST',
  DEV = 'DEV',
  UAT = 'UAT',
  PROD = 'PROD',
}

/**
 * Same four names as Env but in lower case, so values of the two enums never compare equal.
 */
export enum Environment {
  LOCALHOST = 'localhost',
  DEV = 'dev',
  UAT = 'uat',
  PROD = 'prod',
}
