/*
 * Draws one row of the request list as a single large button and hands the row back when it is
 * pressed. The status decides the look twice: it completes the translation key of its label, and
 * lookOf() turns it into a colour and an icon, which is left out when there is none.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type ClassicRequestRow, lookOf } from '../request-rules';

/** One request of the list. */
@Component({
  selector: 'app-request-card',
  imports: [TranslatePipe],
  template: `
    @let shown = request();
    <button type="button" class="card" (click)="requestSelected.emit(shown)">
      <span class="about">
        <strong>{{ 'requests.title' | translate }} # {{ shown.requestNum }}</strong>
        <span>{{ shown.subject }}</span>
        <span class="status" [style.--status]="look().color">
          @if (look().icon; as icon) {
            <span aria-hidden="true" [class]="'status-icon ' + icon"></span>
          }
          {{ 'requests.common.status.' + shown.status | translate }}
        </span>
      </span>
      <span class="icon-caret-right" aria-hidden="true"></span>
    </button>
  `,
  styles: `
    @use 'mixins';

    .card {
      @include mixins.card;

      display: flex;
      align-items: center;
      gap: 16px;
      width: 100%;
      padding: 16px 20px;
      text-align: start;
    }

    .about {
      display: grid;
      flex: 1;
      gap: 4px;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    .status {
      display: flex;
      align-items: center;
      gap: 8px;
      /* The given colours are for the eye; words must stay readable. */
      color: color-mix(in srgb, var(--status) 45%, #000);
      font-size: var(--text-small);
      font-weight: 600;
    }

    .status-icon {
      color: var(--status);
      font-size: 1.25rem;
    }

    .icon-caret-right {
      color: var(--slate);
    }

    @media (max-width: 599px) {
      .card {
        padding: 12px 16px;
        font-size: var(--text-small);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClassicRequestCardComponent {
  readonly request = input.required<ClassicRequestRow>();
  /**
   * Emits the same row object that came in, so the parent needs no search to know which one was
   * pressed.
   */
  readonly requestSelected = output<ClassicRequestRow>();

  /**
   * The colour reaches the styles as --status. The icon uses it as it is, while the words take 45%
   * of it mixed with black: a channel of 255 becomes about 115, dark enough to read on a light
   * card.
   */
  protected readonly look = computed(() => lookOf(this.request().status));
}
