import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

export const fullDateTimeOptions: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
};

export const shortTimeOptions: Intl.DateTimeFormatOptions = { timeStyle: 'short' };

/** Receipts separate the parts of a date by hyphens in every language. */
export const formatReceiptDate = (
  date: string | number,
  locale: string | null,
  options?: Intl.DateTimeFormatOptions,
): string =>
  new Intl.DateTimeFormat(locale ?? undefined, options).format(new Date(date)).replaceAll('/', '-');

// Not pure: the same date reads differently once the language changes.
@Pipe({ name: 'refactorDate', pure: false })
export class RefactorDatePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(date: string | number, options?: Intl.DateTimeFormatOptions): string {
    return formatReceiptDate(date, this.translate.currentLang(), options);
  }
}
