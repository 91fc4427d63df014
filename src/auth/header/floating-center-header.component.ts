import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The head of the public pages: logo, title, and what else the page asks for. */
@Component({
  selector: 'app-floating-center-header',
  imports: [TranslatePipe],
  templateUrl: './floating-center-header.component.html',
  styleUrl: './floating-center-header.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FloatingCenterHeaderComponent {
  readonly title = input<string>();
  readonly showTrustedBanner = input(false);
}
