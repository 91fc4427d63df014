import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { CalendarEvent } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { groupByDay, nameDay, startOfDay } from '../days';
import { EventCardComponent } from './event-card.component';

/** What begins on the chosen day and after it, day by day. */
@Component({
  selector: 'app-event-list',
  imports: [EmptyStateComponent, EventCardComponent, TranslatePipe],
  template: `
    @for (group of groups(); track group.day.getTime()) {
      <section>
        <h2>{{ nameDay(group.day, language()) }}</h2>
        @for (event of group.entries; track event._id) {
          <app-event-card [event]="event" />
        }
      </section>
    } @empty {
      <h2>{{ nameDay(selectedDate(), language()) }}</h2>
      <app-empty-state icon="icon-close-circle">{{ 'user-events.common.empty' | translate }}</app-empty-state>
    }
  `,
  styles: `
    section + section {
      margin-top: 24px;
    }

    h2 {
      margin-bottom: 12px;
      font-size: var(--text-lead);
    }

    app-event-card + app-event-card {
      margin-top: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventListComponent {
  readonly events = input.required<readonly CalendarEvent[]>();
  readonly selectedDate = input.required<Date>();

  protected readonly language = inject(TranslateService).currentLang;
  protected readonly nameDay = nameDay;
  protected readonly groups = computed(() => {
    const firstDay = startOfDay(this.selectedDate());
    const coming = this.events()
      .filter(({ start }) => start >= firstDay)
      .sort((one, other) => one.start.getTime() - other.start.getTime());
    return groupByDay(coming, ({ start }) => start);
  });
}
