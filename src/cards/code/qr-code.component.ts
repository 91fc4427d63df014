import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { qrBars } from './draw-qr-code';

/** How large the squares of a code are, in pixels. */
const scale = 6;

/** A QR code that desks scan. No canvas: browsers that guard against fingerprints hand out noise in its place. */
@Component({
  selector: 'app-qr-code',
  template: `
    @let side = code().side;
    <svg
      role="img"
      [attr.aria-label]="label()"
      [attr.width]="side * scale"
      [attr.viewBox]="'0 0 ' + side + ' ' + side"
    >
      <path fill="#fff" [attr.d]="'M0 0h' + side + 'v' + side + 'H0z'" />
      <path [attr.d]="path()" />
    </svg>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QrCodeComponent {
  readonly value = input.required<string>();
  readonly label = input.required<string>();

  protected readonly scale = scale;
  protected readonly code = computed(() => qrBars(this.value()));
  protected readonly path = computed(() =>
    this.code()
      .bars.map(({ left, top, length }) => `M${left} ${top}h${length}v1h-${length}z`)
      .join(''),
  );
}
