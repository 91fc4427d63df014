import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** An amount in dollars without its sign, which these screens write behind it. */
const formatMoney = (amount: number, locale: string): string =>
  new Intl.NumberFormat(locale, { minimumFractionDigits: 2, maximumFractionDigits: 2 }).format(amount);

// Not pure: the same amount reads differently once the language changes.
@Pipe({ name: 'money', pure: false })
export class MoneyPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(amount: number): string {
    return formatMoney(amount, this.translate.instant('user-parking.moneyLocale'));
  }
}
