import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import type { Business } from '@models';
import { BusinessLikeButtonCompactComponent } from './business-like-button-compact.component';

/** A heart above the number of those who like the shop. */
@Component({
  selector: 'app-business-like-button',
  imports: [BusinessLikeButtonCompactComponent],
  template: `
    <app-business-like-button-compact
      [business]="business()"
      [isLiked]="isLiked()"
      (likeChanged)="like($event)"
    />
    <span class="count">{{ likes() }}</span>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }

    .count {
      /* Before the ground of the pressed heart. */
      position: relative;
      pointer-events: none;
      margin-top: -8px;
      font-size: 0.75rem;
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessLikeButtonComponent {
  readonly business = input.required<Business>();
  readonly isLiked = input(false);
  readonly likeChanged = output<Business>();

  /** Whether the likes that the gateway counted hold the citizen's own; known from the first press on. */
  private readonly countedAsLiked = linkedSignal<Business, boolean | undefined>({
    source: this.business,
    computation: () => undefined,
  });
  /** Follows the heart, also when a like is refused and taken back. */
  protected readonly likes = computed(() => {
    const own = Number(this.isLiked()) - Number(this.countedAsLiked() ?? this.isLiked());
    return Math.max(0, (this.business().likes ?? 0) + own);
  });

  protected like(business: Business): void {
    this.countedAsLiked.update((counted) => counted ?? this.isLiked());
    this.likeChanged.emit(business);
  }
}
