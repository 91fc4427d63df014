import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import type { Business } from '@models';
import { TranslatePipe } from '@ngx-translate/core';

const throttleTimeMs = 700;

/** A heart that takes one press at a time; its page keeps the likes. */
@Component({
  selector: 'app-business-like-button-compact',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="nuvik-icon-button"
      [class.is-processing]="isProcessing()"
      [attr.aria-pressed]="isLiked()"
      [attr.aria-disabled]="isProcessing() || null"
      [attr.aria-label]="'components.discover-city.like' | translate: { name: business().name }"
      (click)="toggleLike($event)"
    >
      <img
        alt=""
        width="22"
        height="22"
        [src]="'assets/icons/heart' + (isLiked() ? '-filled' : '') + '.svg'"
      />
    </button>
  `,
  styles: `
    .is-processing img {
      animation: pulse 350ms ease-in-out 2;
    }

    @keyframes pulse {
      50% {
        transform: scale(1.25);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessLikeButtonCompactComponent {
  readonly business = input.required<Business>();
  readonly isLiked = input(false);
  readonly likeChanged = output<Business>();

  protected readonly isProcessing = signal(false);

  /** The press is not for the card around the heart. */
  protected toggleLike(event: Event): void {
    event.stopPropagation();
    if (this.isProcessing()) return;
    this.isProcessing.set(true);
    this.likeChanged.emit(this.business());
    setTimeout(() => this.isProcessing.set(false), throttleTimeMs);
  }
}
