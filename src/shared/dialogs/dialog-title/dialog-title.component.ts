import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';

/** The top row of a dialog, whose heading names it. Closing is left to the dialog. */
@Component({
  selector: 'app-dialog-title',
  imports: [MatDialogTitle, TranslatePipe],
  templateUrl: './dialog-title.component.html',
  styleUrl: './dialog-title.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [StickyBarDirective],
  host: {
    '[class.is-mobile-full-screen]': 'isMobileFullScreen()',
    // A title written as plain attribute would else pop up as a browser tooltip.
    '[attr.title]': 'null',
  },
})
export class DialogTitleComponent {
  readonly title = input('');
  readonly isMobileFullScreen = input(false, { transform: booleanAttribute });
  /** While an action runs that the dialog has to wait for. */
  readonly closeDisabled = input(false, { transform: booleanAttribute });
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly close = output();

  protected closeDialog(): void {
    if (!this.closeDisabled()) this.close.emit();
  }
}
