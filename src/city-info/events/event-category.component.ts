import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { EventCategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-event-category',
  imports: [TranslatePipe],
  template: `
    <span class="title" [attr.title]="category().title">{{ category().title || '&nbsp;' }}</span>
    @if (withRemove()) {
      <button
        type="button"
        class="icon-close"
        [attr.aria-label]="'components.user-events.category.remove' | translate: { name: category().title }"
        (click)="remove.emit(category())"
      ></button>
    }
  `,
  styles: `
    @use 'mixins';

    :host {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      max-width: 100%;
      min-height: 26px;
      padding: 2px 12px;
      border-radius: var(--radius-pill);
      color: #fff;
      font-size: var(--text-small);
      font-weight: 600;
    }

    .title {
      @include mixins.ellipsis;
    }

    button {
      @include mixins.touch-area;

      flex: none;
      width: 24px;
      height: 24px;
      margin-right: -8px;
      border-radius: 50%;

      &:focus-visible {
        outline-color: #fff;
        outline-offset: -2px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.background-color]': 'category().color || "#000000"' },
})
export class EventCategoryComponent {
  readonly category = input.required<Pick<EventCategory, 'title'> & Partial<EventCategory>>();
  readonly withRemove = input(true);
  readonly remove = output<Pick<EventCategory, 'title'> & Partial<EventCategory>>();
}
