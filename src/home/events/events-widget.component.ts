import { HttpErrorResponse } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { injectReport } from '@core/services/analytics/report';
import { EventsService } from '@core/services/events/events.service';
import { MessageService } from '@core/services/message/message.service';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { catchError, type Observable, of, throwError } from 'rxjs';
import type { CalendarEvent } from '@models';
import { CardRowComponent } from '../widget/card-row.component';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';
import { EventsWidgetCardComponent } from './events-widget-card.component';

/** What happens next in town. */
@Component({
  selector: 'app-events-widget',
  imports: [
    CardRowComponent,
    EventsWidgetCardComponent,
    LoadStateComponent,
    TranslatePipe,
    WidgetHeadingComponent,
  ],
  template: `
    <app-widget-heading
      route="/events"
      (follow)="report('navigate_to_events', 'Navigate to Events', { city: organisationTag() })"
    >
      {{ 'pages.eventsList.events' | translate }}
    </app-widget-heading>
    <app-load-state
      [source]="load"
      emptyIcon="icon-calendar"
      [empty]="!events().length"
      [emptyText]="
        (organisationTag() === 'QORA' ? 'pages.eventsList.noEvents_QORA' : 'pages.eventsList.noEvents')
          | translate
      "
    >
      <ng-template #card let-event="slide"><app-events-widget-card [eventsItem]="event" /></ng-template>
      <app-card-row [items]="events()" [template]="card" [options]="options" />
    </app-load-state>
  `,
  styles: `
    :host {
      --carousel-height: 7.5rem;

      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsWidgetComponent {
  private readonly eventsService = inject(EventsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  protected readonly report = injectReport('Navigation');
  protected readonly organisationTag = inject(Store).selectSignal(selectOrganisationTag);
  protected readonly options = { interval: 0, setAutoSlideDynamically: true };

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () => this.readEvents(),
  });
  protected readonly events = computed(() => (this.load.hasValue() ? this.load.value() : []));

  private readEvents(): Observable<CalendarEvent[]> {
    return this.eventsService.getUpcomingEvents(3).pipe(
      catchError((failure: HttpErrorResponse) => {
        // A town without a calendar.
        if (failure.status === 404) return of([]);
        if (failure.status)
          this.messages.error(this.translate.instant('pages.eventsList.errors.unableToFetchEvents'));
        return throwError(() => failure);
      }),
    );
  }
}
