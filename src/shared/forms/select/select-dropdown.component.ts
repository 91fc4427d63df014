import { type ConnectedPosition, OverlayModule } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';

/** Shows its content in a panel under a reference element, and as wide as it. */
@Component({
  selector: 'app-select-dropdown',
  imports: [OverlayModule],
  template: `
    <ng-template
      cdkConnectedOverlay
      cdkConnectedOverlayHasBackdrop
      cdkConnectedOverlayBackdropClass="cdk-overlay-transparent-backdrop"
      [cdkConnectedOverlayOrigin]="reference()"
      [cdkConnectedOverlayOpen]="showing()"
      [cdkConnectedOverlayPositions]="positions"
      [cdkConnectedOverlayWidth]="width()"
      (backdropClick)="hide()"
      (detach)="hide()"
    >
      <ng-content />
    </ng-template>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:resize)': 'matchWidth()' },
})
export class SelectDropdownComponent {
  readonly reference = input.required<HTMLElement>();
  readonly showing = signal(false);

  /** Under the box, on whose lower border it lies; above it only where the options would be out of reach. */
  protected readonly positions: ConnectedPosition[] = [
    { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top', offsetY: -1 },
    { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom', offsetY: 1 },
  ];
  protected readonly width = signal(0);

  show(): void {
    this.matchWidth();
    this.showing.set(true);
  }

  hide(): void {
    this.showing.set(false);
  }

  protected matchWidth(): void {
    this.width.set(this.reference().getBoundingClientRect().width);
  }
}
