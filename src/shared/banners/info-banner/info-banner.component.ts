/*
 * Keeps no state of its own: texts, image and the show flag come in as inputs, and buttonClicked
 * and close go out as bare events, so the strip's visibility changes when the caller changes show.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A notice strip with one action. Its caller shows and hides it. */
@Component({
  selector: 'app-info-banner',
  imports: [TranslatePipe],
  templateUrl: './info-banner.component.html',
  styleUrl: './info-banner.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoBannerComponent {
  readonly show = input(false);
  readonly text = input('');
  readonly textStyle = input<string | Record<string, string>>('');
  readonly buttonText = input('');
  readonly image = input<string | null>('');

  readonly buttonClicked = output();
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly close = output();
}
