import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Writes a time of a 24-hour clock the English way; French keeps it as it is. */
export const formatTime = (text: string, language: string | null): string => {
  const [, hourText, minuteText] = /^(\d{1,2}):(\d{1,2})(?::|$)/.exec(text) ?? [];
  const hours = Number(hourText);
  const minutes = Number(minuteText);
  const isTime = minutes < 60 && hours * 60 + minutes <= 24 * 60;
  if (language === 'fr' || !isTime) return text;

  const minutePart = minutes ? `:${String(minutes).padStart(2, '0')}` : '';
  return `${hours % 12 || 12}${minutePart} ${hours % 24 < 12 ? 'a.m.' : 'p.m.'}`;
};

// Not pure: the same text reads differently once the language changes.
@Pipe({ name: 'timeFormat', pure: false })
export class TimeFormatPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform<Text extends string | null | undefined>(text: Text): Text | string {
    return text ? formatTime(text, this.translate.currentLang()) : text;
  }
}
