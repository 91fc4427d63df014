/*
 * Writes amounts of money in the manner of the current language, as a plain function and as a pipe
 * around it.
 */
import { inject, Pipe, type PipeTransform } from '@angular/core';
import { CurrencyType } from '@models';
import { TranslateService } from '@ngx-translate/core';

/**
 * Without a language the runtime's own locale applies. In English, 5 becomes $5.00.
 */
export const formatCurrency = (
  amount: number,
  language: string | null,
  currency: `${CurrencyType}` = CurrencyType.CAD,
): string =>
  new Intl.NumberFormat(language ?? undefined, {
    style: 'currency',
    currency,
    currencyDisplay: 'narrowSymbol',
  }).format(amount);

// Not pure: the same amount reads differently once the language changes.
@Pipe({ name: 'localizeCurrency', pure: false })
export class LocalizeCurrencyPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  /**
   * Only null and undefined give an empty text; 0 is written as an amount.
   */
  transform(amount: number | null | undefined, currency?: `${CurrencyType}`): string {
    return amount == null ? '' : formatCurrency(amount, this.translate.currentLang(), currency);
  }
}
