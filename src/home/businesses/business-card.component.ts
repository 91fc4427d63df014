/*
 * Presents one shop with its open status and its route, both derived from the business input.
 * Whether it is liked is decided by the parent.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  BusinessLikeButtonCompactComponent,
  BusinessPictureComponent,
  businessRoute,
  BusinessStatusComponent,
  injectOpenStatus,
} from '@features/marketplace/businesses';
import type { Business } from '@models';

/** One shop, which leads to its page. */
@Component({
  selector: 'app-business-card',
  imports: [
    BusinessLikeButtonCompactComponent,
    BusinessPictureComponent,
    BusinessStatusComponent,
    RouterLink,
  ],
  templateUrl: './business-card.component.html',
  styleUrl: './business-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessCardComponent {
  readonly business = input.required<Business>();
  readonly isLiked = input(false);
  readonly likeClick = output<Business>();

  /**
   * Takes the signal itself, not its value: a required input has none yet while fields are
   * initialised, and reading it here would throw.
   */
  protected readonly status = injectOpenStatus(this.business);
  protected readonly route = computed(() => businessRoute(this.business()));
}
