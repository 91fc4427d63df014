import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MatMenuModule } from '@angular/material/menu';
import { injectReport } from '@core/services/analytics/report';
import { CollectionsService } from '@core/services/collections/collections.service';
import { injectIsPhone } from '@core/services/screen/media-query';
import { siteAddress } from '@core/services/web-address';
import {
  selectContactWebsite,
  selectOrganisation,
  selectOrganisationTag,
} from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { type CalendarSelection, SmallCalendarComponent } from '../calendar/small-calendar.component';
import { PageHeadingComponent } from '../page-heading/page-heading.component';
import { CollectionAreaSelectorComponent } from './collection-area-selector.component';
import { injectCollectionAreas, notSelected } from './collection-areas';
import { CollectionFilesService } from './collection-files.service';
import { readCollections } from './collection-rules';
import { CollectionsListComponent } from './collections-list.component';

/** On which days what is collected in the citizen's area. */
@Component({
  selector: 'app-collections',
  imports: [
    CollectionAreaSelectorComponent,
    CollectionsListComponent,
    LoadingButtonComponent,
    LoadStateComponent,
    MatMenuModule,
    NgTemplateOutlet,
    PageHeadingComponent,
    SmallCalendarComponent,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './collections.component.html',
  styleUrl: './collections.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionsComponent {
  private readonly store = inject(Store);
  private readonly service = inject(CollectionsService);
  private readonly files = inject(CollectionFilesService);
  private readonly language = inject(TranslateService).currentLang;
  private readonly town = this.store.selectSignal(selectOrganisationTag);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly website = this.store.selectSignal(selectContactWebsite);
  private readonly report = injectReport('Collection');
  private readonly reportDate = injectReport('Calendar');

  protected readonly isPhone = injectIsPhone();
  protected readonly minDate = new Date();
  protected readonly maxDate = new Date(this.minDate.getFullYear() + 1, 11, 31);

  protected readonly areas = injectCollectionAreas();
  protected readonly selectedArea = computed(() => this.areas.selected() ?? '');
  protected readonly coversAllAreas = computed(() => this.selectedArea() === notSelected);
  protected readonly selectedDate = signal(this.minDate);

  private readonly request = computed(
    () => {
      const [town, language, area] = [this.town(), this.language(), this.selectedArea()];
      return town && language && this.profile()
        ? { town, language, area: area === notSelected ? '' : area }
        : undefined;
    },
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );
  private readonly reachesNextYear = linkedSignal({ source: this.request, computation: () => false });
  protected readonly thisYear = rxResource({
    params: this.request,
    stream: ({ params: { area } }) => this.service.getCollectionsPerYear(this.minDate.getFullYear(), area),
  });
  private readonly nextYear = rxResource({
    params: () => (this.reachesNextYear() ? this.request() : undefined),
    stream: ({ params: { area } }) => this.service.getCollectionsPerYear(this.maxDate.getFullYear(), area),
  });
  protected readonly yearOnShow = computed(() =>
    this.selectedDate().getFullYear() === this.maxDate.getFullYear() ? this.nextYear : this.thisYear,
  );
  protected readonly collections = computed(() =>
    [this.thisYear, this.nextYear]
      .flatMap((year) => (year.hasValue() ? readCollections(year.value()) : []))
      .filter(({ date }) => date <= this.maxDate),
  );
  protected readonly calendarCollections = computed(() =>
    this.collections().map(({ id, color, date }) => ({ id, date, colorEvent: color })),
  );

  private readonly pdfLoading = signal(false);
  protected readonly addToCalendarLoading = signal(false);
  protected readonly loading = computed(
    () => this.pdfLoading() || !(this.thisYear.hasValue() || this.thisYear.error()),
  );

  protected readonly websiteUrl = computed(() => siteAddress(this.website()));

  protected setAreaSelected(areaId: string): void {
    if (areaId !== this.selectedArea()) this.areas.choose(areaId);
  }

  protected onDateSelected({ date }: CalendarSelection): void {
    this.selectedDate.set(date);
    if (date.getFullYear() === this.maxDate.getFullYear()) this.reachesNextYear.set(true);
    this.reportDate('Collection_calendar_date_selected', 'Date Selected', {
      dateSelected: date.toLocaleDateString(),
    });
  }

  protected async getCollectionsPDF(): Promise<void> {
    if (this.loading()) return;
    this.report('collect_PDF_save', 'Save pdf', { event_category: 'collection' });
    this.pdfLoading.set(true);
    await this.files.openPdf(
      this.selectedDate().getFullYear(),
      this.selectedArea(),
      this.organisation().logo ?? '',
    );
    this.pdfLoading.set(false);
  }

  protected async getCollectionsICS(): Promise<void> {
    if (this.loading() || this.addToCalendarLoading()) return;
    this.report('Download_Collect', 'Download Collect Calander');
    this.addToCalendarLoading.set(true);
    await this.files.openCalendar(this.selectedDate().getFullYear(), this.selectedArea());
    this.addToCalendarLoading.set(false);
  }
}
