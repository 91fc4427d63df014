import { ChangeDetectionStrategy, Component, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

const charterUrl =
  'https://www.quebec.ca/en/government/policies-orientations/french-language/modernization-charter-french-language';

/** Tells English readers which law English content of public bodies comes under. */
@Component({
  selector: 'app-french-charter-banner',
  imports: [TranslatePipe],
  template: `
    <!-- eslint-disable no-restricted-syntax -- its parameters are the program's own -->
    <p
      class="charter"
      [innerHTML]="'components.banners.french-charter-banner.french-charter-banner-text' | translate: params"
    ></p>
  `,
  styleUrl: './french-charter-banner.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The link is part of the translated text, which scoped styles do not reach.
  encapsulation: ViewEncapsulation.None,
})
export class FrenchCharterBannerComponent {
  protected readonly params = {
    anchorOpen: `<a class="charter-link" href="${charterUrl}" target="_blank" rel="noopener">`,
    anchorClose: '</a>',
  };
}
