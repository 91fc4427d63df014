/*
 * Wraps the Material calendar and keeps one date, which day cells, month choice, arrows and the
 * today button change through select; that also tells the page the date and the reason. The marks
 * come from events as a map by midnight, and when they or the language change, redraw follows
 * after rendering. It emits too, for the first time after the first rendering, so the page must
 * expect dates that nobody chose.
 */
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { MatCalendar, MatDatepickerIntl, MatDatepickerModule } from '@angular/material/datepicker';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { provideBilingualDates } from '@shared/forms/date/bilingual-date-adapter';
import { DatepickerLabels } from '@shared/forms/date/datepicker-labels';
import { startOfDay } from '../days';
import { type CalendarMarker, classesByDay } from './calendar-marks';

/** Why the calendar tells its page a date. */
export enum CalendarSelectionOrigin {
  Day = 'Day',
  /** Another month may be on show. */
  Navigation = 'Navigation',
  /** The same date once more, after the calendar was drawn anew. */
  Redraw = 'Redraw',
}

export interface CalendarSelection {
  date: Date;
  origin: CalendarSelectionOrigin;
}

/**
 * The header buttons of the Material calendar, which has no output for a press on them;
 * followArrows recognises them by class.
 */
const arrows = '.mat-calendar-previous-button, .mat-calendar-next-button';

/** A month with a dot under each day on which something happens. It starts on today. */
@Component({
  selector: 'app-small-calendar',
  imports: [MatDatepickerModule, TranslatePipe],
  template: `
    <mat-calendar
      [selected]="date()"
      [minDate]="minDate() ?? null"
      [maxDate]="maxDate() ?? null"
      [dateClass]="findClasses"
      (selectedChange)="chooseDay($event)"
      (monthSelected)="navigate($event)"
    />
    <button type="button" class="nuvik-inline-button" (click)="showToday()">
      {{ 'components.small-calendar.today-label' | translate }}
    </button>
  `,
  styleUrl: './small-calendar.component.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [provideBilingualDates(), { provide: MatDatepickerIntl, useClass: DatepickerLabels }],
  host: { '(click)': 'followArrows($event)' },
})
export class SmallCalendarComponent {
  readonly selectedDate = input<Date>();
  readonly events = input<readonly CalendarMarker[]>([]);
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();
  readonly selected = output<CalendarSelection>();

  private readonly calendar = viewChild.required<MatCalendar<Date>>(MatCalendar);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly language = inject(TranslateService).currentLang;
  private readonly classes = computed(() => classesByDay(this.events()));

  protected readonly date = linkedSignal<Date | undefined, Date>({
    source: this.selectedDate,
    // There is no previous value on the first run, so the calendar opens on today even if
    // selectedDate is given. Later a new selectedDate replaces the date, and one that turns
    // undefined brings back today.
    computation: (given, previous) => (previous && given ? given : new Date()),
  });
  /**
   * This function stays the same when the marks change, so the Material calendar sees no new
   * input; redraw has to renew the cells through updateTodaysDate.
   */
  protected readonly findClasses = (day: Date): string => this.classes().get(startOfDay(day).getTime()) ?? '';

  constructor() {
    afterRenderEffect(() => {
      this.classes();
      this.language();
      // Untracked because redraw reads date: otherwise each choice of a day would set off another
      // redraw.
      untracked(() => this.redraw());
    });
  }

  protected chooseDay(day: Date | null): void {
    if (!day) return;
    // The keyboard walks into other months before it chooses a day there.
    const isSameMonth =
      day.getMonth() === this.date().getMonth() && day.getFullYear() === this.date().getFullYear();
    // With 28 March held, 30 March counts as Day and 2 April as Navigation. The comparison needs
    // the old date, which select overwrites.
    this.select(day, isSameMonth ? CalendarSelectionOrigin.Day : CalendarSelectionOrigin.Navigation);
  }

  protected navigate(date: Date): void {
    this.calendar().activeDate = date;
    this.select(date, CalendarSelectionOrigin.Navigation);
  }

  protected showToday(): void {
    // Assigning currentView also makes the Material calendar move focus to its active cell, so it
    // is left alone when the month is already on show.
    if (this.calendar().currentView !== 'month') this.calendar().currentView = 'month';
    this.navigate(new Date());
  }

  /** The calendar has moved by the time that the press on an arrow arrives here. */
  protected followArrows({ target }: Event): void {
    if (!(target as Element).closest(arrows)) return;
    const { activeDate } = this.calendar();
    // From 15 March, the next arrow has moved the calendar to April, and 1 April becomes the date.
    this.navigate(new Date(activeDate.getFullYear(), activeDate.getMonth(), 1));
  }

  private redraw(): void {
    const calendar = this.calendar();
    // Asked before the cells are renewed, since the focused one may go with them.
    const hadFocus = !!this.element.querySelector('.mat-calendar-body-cell:focus');
    calendar.activeDate = this.date();
    calendar.updateTodaysDate();
    // The new cells come with the next drawing.
    if (hadFocus) afterNextRender(() => calendar.focusActiveCell(), { injector: this.injector });
    this.select(this.date(), CalendarSelectionOrigin.Redraw);
  }

  private select(date: Date, origin: CalendarSelectionOrigin): void {
    this.date.set(date);
    this.selected.emit({ date, origin });
  }
}
