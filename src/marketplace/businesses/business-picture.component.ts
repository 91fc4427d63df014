import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Business } from '@models';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';

/** The first picture of a shop, under the tags of its promotions. */
@Component({
  selector: 'app-business-picture',
  imports: [FallbackImgDirective],
  template: `
    <img
      appFallbackImg
      draggable="false"
      [alt]="business().pictures?.length ? business().name : ''"
      [src]="business().pictures?.[0] || 'assets/images/nuvik-logo.svg'"
    />
    <ul class="tags">
      @for (promotion of business().promotions; track $index) {
        <li>
          <span aria-hidden="true">{{ promotion.icon }}</span> <span>{{ promotion.tagDescription }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    @use 'mixins';

    :host {
      position: relative;
      height: 130px;
      @include mixins.picture-area;
    }

    .tags {
      position: absolute;
      top: 8px;
      left: 8px;
      display: grid;
      justify-items: start;
      gap: 4px;
      max-width: calc(100% - 16px - var(--picture-button, 0px));
    }

    li {
      display: flex;
      gap: 4px;
      padding: 2px 10px;
      border-radius: var(--radius-pill);
      background: var(--surface);
      box-shadow: var(--shadow);
      font-size: 0.75rem;
      font-weight: 600;
    }

    li span:last-child {
      @include mixins.lines(2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessPictureComponent {
  readonly business = input.required<Business>();
}
