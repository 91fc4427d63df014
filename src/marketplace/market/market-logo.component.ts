import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';

/** The square picture of an organisation or a shop, whose name stands beside it. */
@Component({
  selector: 'app-market-logo',
  imports: [FallbackImgDirective],
  template: `<img alt="" [appFallbackImg]="defaultLogo" [src]="icon() || defaultLogo" />`,
  styles: `
    :host {
      flex: none;
      width: 64px;
      height: 64px;
    }

    :host(.small) {
      width: 56px;
      height: 56px;
    }

    img {
      width: 100%;
      height: 100%;
      border-radius: var(--radius-small);
      object-fit: cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MarketLogoComponent {
  readonly icon = input.required<string | undefined>();

  protected readonly defaultLogo = 'assets/images/nuvik-logo-circle-large.png';
}
