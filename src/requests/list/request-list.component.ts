/*
 * Draws a list of requests in growing batches rather than all at once. While loading it shows
 * placeholders; afterwards the template renders the slice `drawn`, with a tall empty marker under
 * it for as long as some requests are still undrawn. An effect watches that marker with an
 * IntersectionObserver and raises `count` when it comes into view, which lengthens the slice and
 * pushes the marker down.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import type { CitizenRequest } from '@models';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { RequestCardComponent } from '../request-card/request-card.component';
import { SkeletonLoaderComponent } from '../skeleton-loader/skeleton-loader.component';

/** Few enough to draw at once without a pause. */
const batch = 30;

/** The cards of a list, drawn as the citizen scrolls towards them. */
@Component({
  selector: 'app-request-list',
  imports: [EmptyStateComponent, RequestCardComponent, SkeletonLoaderComponent],
  template: `
    @if (loading()) {
      <div class="cards">
        @for (row of [1, 2, 3, 4]; track row) {
          <app-skeleton-loader height="90px" borderRadius="var(--radius)" />
        }
      </div>
    } @else {
      <ul class="cards">
        @for (request of drawn(); track request._id) {
          <li><app-request-card [request]="request" [variant]="variant()" /></li>
        }
      </ul>
      @if (!requests().length) {
        <app-empty-state icon="icon-requests">{{ emptyText() }}</app-empty-state>
      } @else if (drawn().length < requests().length) {
        <div #more class="more"></div>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .cards {
      display: grid;
      gap: 12px;
    }

    /* Reaches far up under the last cards, so that it comes into view long before they end. */
    .more {
      height: 990px;
      margin-top: -900px;
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestListComponent {
  readonly requests = input.required<readonly CitizenRequest[]>();
  readonly loading = input(false);
  readonly variant = input<'my' | 'public'>('my');
  readonly emptyText = input.required<string>();

  /**
   * A new array in `requests` sets this back to 30, so another list starts with its first batch.
   * For 70 requests the count goes 30, 60, 90; the slice then ends at 70 and the marker
   * disappears.
   */
  private readonly count = linkedSignal({ source: this.requests, computation: () => batch });
  protected readonly drawn = computed(() => this.requests().slice(0, this.count()));
  private readonly more = viewChild<ElementRef<HTMLElement>>('more');

  constructor() {
    effect((onCleanup) => {
      const end = this.more()?.nativeElement;
      // Each batch moves the end; watched anew, it tells at once whether it is still near.
      this.count();
      if (!end) return;
      const watch = new IntersectionObserver(
        ([entry]) => entry.isIntersecting && this.count.update((count) => count + batch),
      );
      watch.observe(end);
      // Runs before each new run of the effect and on destruction, so that one observer at most is
      // alive; two would each add a batch for the same sight.
      onCleanup(() => watch.disconnect());
    });
  }
}
