/**
 * Fixed values for the visibility of content, the language of news and the provider of content.
 */
export enum ContentVisibility {
  Public = 'PUBLIC',
  Private = 'PRIVATE',
  Anonymous = 'ANONYMOUS',
}

export enum NewsLanguage {
  frCa = 'fr-CA',
  enCa = 'en-CA',
}

export enum Provider {
  NEWS = 'NEWS',
  NOTICES = 'NOTICES',
  SERVICE_STATE = 'SERVICE_STATE',
}
