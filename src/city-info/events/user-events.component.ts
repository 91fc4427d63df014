import { CdkTrapFocus } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, computed, inject, Injector, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { injectReport } from '@core/services/analytics/report';
import { EventsService } from '@core/services/events/events.service';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { injectIsPhone } from '@core/services/screen/media-query';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import type { CalendarEvent, EventCategory } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { SelectDropdownComponent } from '@shared/forms/select/select-dropdown.component';
import { type Edition, injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import {
  type CalendarSelection,
  CalendarSelectionOrigin,
  SmallCalendarComponent,
} from '../calendar/small-calendar.component';
import { PageHeadingComponent } from '../page-heading/page-heading.component';
import { injectCategoryChoice } from './category-choice';
import { EventCategoryComponent } from './event-category.component';
import type { EventFilterDialogComponent } from './event-filter-dialog.component';
import { EventListComponent } from './event-list.component';
import { rangeAround } from './event-range';

/** What is on in town around a date that the citizen chooses, of the kinds that they care for. */
@Component({
  selector: 'app-user-events',
  imports: [
    CdkTrapFocus,
    EventCategoryComponent,
    EventListComponent,
    FormCheckboxComponent,
    LoadStateComponent,
    MatProgressSpinner,
    PageHeadingComponent,
    SelectDropdownComponent,
    SmallCalendarComponent,
    TranslatePipe,
  ],
  templateUrl: './user-events.component.html',
  styleUrl: './user-events.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserEventsComponent {
  private readonly service = inject(EventsService);
  private readonly injector = inject(Injector);
  private readonly town = inject(Store).selectSignal(selectOrganisationTag);
  private readonly report = injectReport('User Interaction');
  private readonly reportDate = injectReport('Calendar Interaction');

  protected readonly isPhone = injectIsPhone();
  protected readonly minDate = new Date(2002, 0, 1);
  protected readonly maxDate = inAYear(new Date());

  /** Another town or language starts the page over, on today. */
  private readonly edition = injectEdition();
  protected readonly selectedDate = linkedSignal({ source: this.edition, computation: () => new Date() });
  private readonly range = linkedSignal({
    source: this.edition,
    computation: () => rangeAround(new Date()),
  });

  private readonly categoriesLoad = rxResource({
    params: this.edition,
    stream: () => this.service.getEventsCategories(),
  });
  protected readonly eventsLoad = rxResource({
    params: () => (this.edition() ? this.range() : undefined),
    stream: ({ params: { from, to } }) => this.service.getCalendarEvents(from, to),
  });
  /** Those of the last month stay until the next ones are there. */
  private readonly events = linkedSignal<
    { edition?: Edition; loaded?: CalendarEvent[] },
    { edition?: Edition; list?: CalendarEvent[] }
  >({
    source: () => ({
      edition: this.edition(),
      loaded: this.eventsLoad.hasValue() ? this.eventsLoad.value().events : undefined,
    }),
    computation: ({ edition, loaded }, previous) => ({
      edition,
      list: loaded ?? (previous?.value.edition === edition ? previous?.value.list : undefined),
    }),
  });

  protected readonly firstLoad = {
    isLoading: () => !this.firstLoad.hasValue(),
    hasValue: () => !!this.events().list && this.categoriesLoad.hasValue(),
    error: () => this.categoriesLoad.error() ?? (this.events().list ? undefined : this.eventsLoad.error()),
    reload: () => {
      if (this.categoriesLoad.error()) this.categoriesLoad.reload();
      if (this.eventsLoad.error()) this.eventsLoad.reload();
    },
  };
  protected readonly monthLoad = {
    isLoading: this.eventsLoad.isLoading,
    hasValue: () => true,
    error: this.eventsLoad.error,
    reload: () => this.eventsLoad.reload(),
  };

  protected readonly filter = injectCategoryChoice(
    computed(() => (this.categoriesLoad.hasValue() ? this.categoriesLoad.value().categories : [])),
    this.town,
  );
  protected readonly eventsList = computed(() => {
    const chosen = new Set(this.filter.selected().map(({ _id }) => _id));
    const events = this.events().list ?? [];
    return chosen.size ? events.filter(({ category }) => category && chosen.has(category._id)) : events;
  });
  protected readonly calendarEvents = computed(() =>
    this.eventsList().map(({ _id, start, category }) => ({
      id: _id,
      date: start,
      categoryColor: category?.color,
    })),
  );
  protected readonly loadingOverlay = computed(() => this.eventsLoad.isLoading() || this.filter.isSaving());

  protected onDateSelected({ date, origin }: CalendarSelection): void {
    this.selectedDate.set(date);
    this.reportDate('Date_Selected', 'Date Selected', {
      dateSelected: date.toDateString(),
      city: this.town(),
    });
    if (origin === CalendarSelectionOrigin.Navigation) this.range.set(rangeAround(date));
  }

  protected tick(category: EventCategory, change: boolean | Event): void {
    const favorite = isTicked(change);
    this.report('Event_Filter_Applied', `Filter ${favorite ? 'Applied' : 'Removed'}: ${category.title}`, {
      city: this.town(),
    });
    this.follow(category, favorite);
  }

  protected follow({ _id }: Partial<EventCategory>, favorite: boolean): void {
    void this.filter.choose(
      this.filter
        .categories()
        .map((category) => (category._id === _id ? { ...category, favorite } : category)),
    );
  }

  protected openFilterDialog(): void {
    openLazyDialog(
      this.injector,
      () => import('./event-filter-dialog.component').then((m) => m.EventFilterDialogComponent),
      {
        autoFocus: false,
        disableClose: true,
        panelClass: ['nuvik-dialog', 'nuvik-dialog--md', 'dialog-fills-tablet'],
        data: { categories: this.filter.categories() },
      },
    ).subscribe(({ componentInstance: dialog }) => {
      dialog.onApply.subscribe((choice) => void this.saveFor(dialog, choice, 'applyLoading'));
      dialog.onReset.subscribe(() => void this.saveFor(dialog, [], 'resetLoading'));
    });
  }

  /** A choice that could not be saved stays in the dialog, for another try. */
  private async saveFor(
    dialog: EventFilterDialogComponent,
    choice: EventCategory[],
    button: 'applyLoading' | 'resetLoading',
  ): Promise<void> {
    dialog[button].set(true);
    const isSaved = await this.filter.choose(choice);
    dialog[button].set(false);
    if (isSaved) dialog.closeDialog();
  }
}

const inAYear = (date: Date) => new Date(date.getFullYear() + 1, date.getMonth(), date.getDate());
