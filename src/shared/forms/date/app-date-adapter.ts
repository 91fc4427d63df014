import { inject, Injectable, type Provider } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DateAdapter, MAT_DATE_FORMATS, MAT_DATE_LOCALE, NativeDateAdapter } from '@angular/material/core';
import { TranslateService } from '@ngx-translate/core';

const completeDate = /^(\d{4})\/(\d{2})\/(\d{2})$/;

const narrowDays = {
  en: ['S', 'M', 'T', 'W', 'T', 'F', 'S'],
  fr: ['D', 'L', 'M', 'M', 'J', 'V', 'S'],
};

/** Native dates, written YYYY/MM/DD in both languages. */
@Injectable()
export class AppDateAdapter extends NativeDateAdapter {
  constructor() {
    super();
    const translate = inject(TranslateService);
    const follow = () => this.setLocale(translate.getCurrentLang() ?? 'en-ca');
    follow();
    translate.onLangChange.pipe(takeUntilDestroyed()).subscribe(follow);
  }

  /** The calendar's headings too show the whole date, whatever format they ask for. */
  override format(date: Date, _pattern?: unknown): string {
    if (!this.isValid(date)) throw new Error('An invalid date has no text.');
    const digits = (part: number, length: number) => String(part).padStart(length, '0');
    return [digits(date.getFullYear(), 4), digits(date.getMonth() + 1, 2), digits(date.getDate(), 2)].join(
      '/',
    );
  }

  /** Only a complete day that exists is a date: the browser's own parser makes one of "1990" or "02/31". */
  override parse(value: unknown): Date | null {
    const [, year, month, day] = completeDate.exec(String(value ?? '').trim()) ?? [];
    if (!year) return null;
    const date = new Date(2000, 0, 1);
    date.setFullYear(Number(year), Number(month) - 1, Number(day));
    return date.getMonth() === Number(month) - 1 && date.getDate() === Number(day) ? date : null;
  }

  /** A day without a time is that day here, not midnight in Greenwich. */
  override deserialize(value: unknown): Date | null {
    const day = typeof value === 'string' ? this.parse(value.replaceAll('-', '/')) : null;
    return day ?? super.deserialize(value);
  }

  /** Calendars here start on Sunday, in French too. */
  override getFirstDayOfWeek(): number {
    return 0;
  }

  override getDayOfWeekNames(style: 'long' | 'short' | 'narrow'): string[] {
    if (style !== 'narrow') return super.getDayOfWeekNames(style);
    return String(this.locale).startsWith('fr') ? narrowDays.fr : narrowDays.en;
  }
}

/** For the components with date controls: the first screen does without dates. */
export const provideAppDates = (): Provider[] => [
  { provide: MAT_DATE_LOCALE, useValue: 'en-ca' },
  { provide: DateAdapter, useClass: AppDateAdapter },
  {
    provide: MAT_DATE_FORMATS,
    useValue: {
      parse: { dateInput: 'YYYY/MM/DD' },
      display: {
        dateInput: 'YYYY/MM/DD',
        monthYearLabel: 'MM YYYY',
        dateA11yLabel: 'YYYY/MM/DD',
        monthYearA11yLabel: 'MM YYYY',
      },
    },
  },
];
