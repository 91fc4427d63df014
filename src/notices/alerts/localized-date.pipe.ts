import { formatDate } from '@angular/common';
import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

// Not pure: the same date reads differently once the language changes.
@Pipe({ name: 'localizedDate', pure: false })
export class LocalizedDatePipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(date: Date | string, format = 'mediumDate'): string {
    return formatDate(date, format, this.translate.currentLang() ?? 'en');
  }
}
