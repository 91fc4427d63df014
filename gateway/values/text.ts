export type Language = 'en' | 'fr';

export interface Text {
  en: string;
  fr: string;
}

export const text = (en: string, fr: string): Text => ({ en, fr });

export const languageOf = (header: string | undefined): Language =>
  header?.toLowerCase().startsWith('fr') ? 'fr' : 'en';
