import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarketLogoComponent } from './market-logo.component';

/** Longer descriptions are folded at first. */
const descriptionLimit = 100;

/** Who asks for donations or sells tickets, and the way to choose them. */
@Component({
  selector: 'app-market-offer',
  imports: [MarketLogoComponent, TranslatePipe],
  template: `
    <app-market-logo [icon]="icon()" />
    <div class="about">
      <div>
        <h2>{{ name() }}</h2>
        @if (description()) {
          <p [class.is-folded]="isLong() && !isExpanded()">{{ description() }}</p>
          @if (isLong()) {
            <button
              type="button"
              aria-label="Toggle description"
              class="nuvik-icon-button toggle"
              [class]="isExpanded() ? 'icon-caret-up' : 'icon-caret-down'"
              [attr.aria-expanded]="isExpanded()"
              (click)="isExpanded.set(!isExpanded())"
            ></button>
          }
        }
      </div>
      <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="chosen.emit()">
        {{ 'pages.tickets.addTicket' | translate }}
        <span class="visually-hidden">{{ name() }}</span>
      </button>
    </div>
  `,
  styles: `
    @use 'mixins';

    :host {
      display: grid;
      grid-template-columns: 64px minmax(0, 1fr);
      gap: 16px;
      align-items: center;
    }

    .about {
      @include mixins.words-and-figure(9rem);

      row-gap: 8px;
    }

    h2 {
      font-size: 1rem;
    }

    p {
      color: var(--text-muted);
      font-size: var(--text-small);
    }

    .is-folded {
      @include mixins.lines(2);
    }

    .toggle {
      width: 32px;
      height: 32px;
      margin-left: -8px;
      font-size: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class MarketOfferComponent {
  readonly name = input.required<string>();
  readonly icon = input<string>();
  readonly description = input<string>();
  readonly chosen = output();

  protected readonly isLong = computed(() => (this.description()?.length ?? 0) > descriptionLimit);
  protected readonly isExpanded = signal(false);
}
