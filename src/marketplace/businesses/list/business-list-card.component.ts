import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { Business } from '@models';
import { BusinessLikeButtonComponent } from '../business-like-button.component';
import { BusinessPictureComponent } from '../business-picture.component';
import { businessRoute } from '../business-route';
import { BusinessShareButtonComponent } from '../business-share-button.component';
import { BusinessStatusComponent } from '../business-status.component';
import { injectOpenStatus } from '../open-status';

/** One shop of the directory, which leads to its page. */
@Component({
  selector: 'app-business-list-card',
  imports: [
    BusinessLikeButtonComponent,
    BusinessPictureComponent,
    BusinessShareButtonComponent,
    BusinessStatusComponent,
    RouterLink,
  ],
  templateUrl: './business-list-card.component.html',
  styleUrl: './business-list-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessListCardComponent {
  readonly business = input.required<Business>();
  readonly isLiked = input(false);
  readonly likeClick = output<Business>();

  protected readonly status = injectOpenStatus(this.business);
  protected readonly route = computed(() => businessRoute(this.business()));
  /** To a tenth of a kilometre. */
  protected readonly distance = computed(() => {
    const { distance } = this.business();
    return typeof distance === 'number' && !isNaN(distance) ? Math.round(distance * 10) / 10 : undefined;
  });
}
