/*
 * Gives Material calendars a date adapter that chooses day names, month names and formatted dates
 * by the current ngx-translate language. The language is read anew on each call, names without a
 * table here come from the parent adapter, and formatting goes through formatDate. A component
 * adds the exported providers to its own, so that adapter, locale and display patterns arrive
 * together.
 */
import { inject, Injectable, type Provider } from '@angular/core';
import { DateAdapter, MAT_DATE_FORMATS, MAT_DATE_LOCALE } from '@angular/material/core';
import { TranslateService } from '@ngx-translate/core';
import { AppDateAdapter } from './app-date-adapter';
import { formatDate } from './format-date';

/**
 * Index 0 is Sunday, as Material numbers the days, although the week is shown from Monday.
 */
const weekdays = {
  en: ['Su', 'Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa'],
  fr: ['Di', 'Lu', 'Ma', 'Me', 'Je', 'Ve', 'Sa'],
};

const frenchMonths = {
  long: [
    'Janvier',
    'Février',
    'Mars',
    'Avril',
    'Mai',
    'Juin',
    'Juillet',
    'Août',
    'Septembre',
    'Octobre',
    'Novembre',
    'Décembre',
  ],
  short: ['Jan', 'Fév', 'Mar', 'Avr', 'Mai', 'Juin', 'Juil', 'Août', 'Sep', 'Oct', 'Nov', 'Déc'],
};

/** Calendars that stand open on a page: with names of their own, and weeks that start on Monday. */
@Injectable()
class BilingualDateAdapter extends AppDateAdapter {
  private readonly language = inject(TranslateService).currentLang;

  override getDayOfWeekNames(style: 'long' | 'short' | 'narrow'): string[] {
    if (style !== 'narrow') return super.getDayOfWeekNames(style);
    return this.language() === 'fr' ? weekdays.fr : weekdays.en;
  }

  override getMonthNames(style: 'long' | 'short' | 'narrow'): string[] {
    // Returns before the French table is consulted, because that table has no narrow entry and
    // would give undefined.
    if (style === 'narrow') return super.getMonthNames('short');
    return this.language() === 'fr' ? frenchMonths[style] : super.getMonthNames(style);
  }

  override getFirstDayOfWeek(): number {
    return 1;
  }

  override format(date: Date, pattern: string): string {
    return formatDate(date, pattern, this.language());
  }
}

const smallCalendarDateFormats = {
  parse: { dateInput: 'YYYY/MM/DD' },
  display: {
    dateInput: 'YYYY/MM/DD',
    monthYearLabel: 'MMM YYYY',
    dateA11yLabel: 'LL',
    monthYearA11yLabel: 'MMM YYYY',
  },
};

/** For the component whose calendar or date picker it is. */
export const provideBilingualDates = (): Provider[] => [
  { provide: MAT_DATE_LOCALE, useValue: 'en-ca' },
  { provide: DateAdapter, useClass: BilingualDateAdapter },
  { provide: MAT_DATE_FORMATS, useValue: smallCalendarDateFormats },
];
