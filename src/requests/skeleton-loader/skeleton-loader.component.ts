/*
 * Draws an empty box whose size and corners come from its inputs through host styles, hidden from
 * screen readers.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Stands for content that is still loading. */
@Component({
  selector: 'app-skeleton-loader',
  template: '',
  styleUrl: './skeleton-loader.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    'aria-hidden': 'true',
    '[style.width]': 'width()',
    '[style.height]': 'height()',
    '[style.border-radius]': 'shape() === "circle" ? "50%" : borderRadius()',
  },
})
export class SkeletonLoaderComponent {
  readonly width = input('100%');
  readonly height = input('20px');
  /**
   * A circle ignores borderRadius, and is round only where width and height are equal.
   */
  readonly shape = input<'rect' | 'circle'>('rect');
  readonly borderRadius = input('4px');
}
