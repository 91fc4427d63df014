/*
 * Shows a help button that opens a small panel with a title and a text, anchored to that button.
 * One signal holds whether the panel is open: the button flips it, and both the overlay and
 * `aria-expanded` read it. A click outside the panel or a detach of the overlay sets it back.
 */
import { OverlayModule } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The help icon of a field, in a component of its own so that fields without help load no overlays. */
@Component({
  selector: 'app-help-popover',
  imports: [OverlayModule, TranslatePipe],
  template: `
    <button
      #help="cdkOverlayOrigin"
      cdkOverlayOrigin
      type="button"
      class="icon-info"
      [attr.aria-label]="title() || ('common.help' | translate)"
      [attr.aria-expanded]="showing()"
      (click)="showing.set(!showing())"
    ></button>
    <ng-template
      cdkConnectedOverlay
      [cdkConnectedOverlayOrigin]="help"
      [cdkConnectedOverlayOpen]="showing()"
      (overlayOutsideClick)="showing.set(false)"
      (detach)="showing.set(false)"
    >
      <div class="nuvik-popover" role="note">
        <p class="nuvik-popover__title">{{ title() }} <span class="icon-info" aria-hidden="true"></span></p>
        <p>{{ body() }}</p>
      </div>
    </ng-template>
  `,
  styles: `
    @use 'mixins';

    button {
      @include mixins.touch-area;

      width: 24px;
      height: 24px;
      margin-top: -2px;
      color: var(--slate);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpPopoverComponent {
  readonly title = input<string>();
  readonly body = input<string>();

  /**
   * Must follow when the overlay closes by itself, as on Escape; a leftover true would make the
   * next click seem to do nothing.
   */
  protected readonly showing = signal(false);
}
