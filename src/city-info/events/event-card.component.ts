import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import type { CalendarEvent } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { EventCategoryComponent } from './event-category.component';
import { tellPeriod } from './event-dates';
import { injectEventDetails } from './event-details';
import { FirstLetterUppercasePipe } from './first-letter-uppercase.pipe';

@Component({
  selector: 'app-event-card',
  imports: [EventCategoryComponent, FallbackImgDirective, FirstLetterUppercasePipe, TranslatePipe],
  templateUrl: './event-card.component.html',
  styleUrl: './event-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventCardComponent {
  readonly event = input.required<CalendarEvent>();

  private readonly language = inject(TranslateService).currentLang;
  private readonly report = injectReport('User Interaction');
  private readonly showDetails = injectEventDetails();
  protected readonly period = computed(() =>
    tellPeriod(this.event().start, this.event().end, this.language()),
  );
  /** Of its description the card shows the words only. */
  protected readonly summary = computed(
    () =>
      new DOMParser()
        .parseFromString(
          (this.event().description ?? '').replace(/<(?=\/?(?:p|br|li|div)\b)/gi, ' <'),
          'text/html',
        )
        .body.textContent?.trim() ?? '',
  );

  protected openDetails(): void {
    const event = this.event();
    this.report('View_Event_Details', 'Event Details Viewed', { eventTitle: event.title });
    this.showDetails(event);
  }
}
