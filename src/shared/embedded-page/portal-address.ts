/** A portal's address in the citizen's language, where it names one. */
export const portalAddress = (url: string | undefined, language: string | undefined): string | undefined =>
  language === 'fr' ? url?.replace('/en/', '/fr/') : url?.replace('/fr/', '/en/');
