import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { describeBriefly, FirstLetterUppercasePipe, injectEventDetails } from '@features/city-info/events';
import type { CalendarEvent } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';

@Component({
  selector: 'app-events-widget-card',
  imports: [FallbackImgDirective, FirstLetterUppercasePipe],
  templateUrl: './events-widget-card.component.html',
  styleUrl: './events-widget-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsWidgetCardComponent {
  readonly eventsItem = input.required<CalendarEvent>();

  private readonly language = inject(TranslateService).currentLang;

  protected readonly openDetails = injectEventDetails();
  protected readonly dateLines = computed(() => describeBriefly(this.eventsItem(), this.language()));
}
