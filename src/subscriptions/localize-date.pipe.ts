import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** The subscription pages write a day in figures: 3-15-2025, in French 15-03-2025. */
const localizeDate = (date: string | undefined, language: string | null): string => {
  const time = Date.parse(date ?? '');
  if (Number.isNaN(time)) return '';
  return new Intl.DateTimeFormat(language ?? undefined).format(time).replaceAll('/', '-');
};

// Not pure: the same day reads differently once the language changes.
@Pipe({ name: 'localizeDate', pure: false })
export class LocalizeDatePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(date: string | undefined): string {
    return localizeDate(date, this.translate.currentLang());
  }
}
