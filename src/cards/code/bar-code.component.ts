import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  input,
  viewChild,
} from '@angular/core';
import JsBarcode from 'jsbarcode';

/** A card number as the CODE39 bars that desks scan. */
@Component({
  selector: 'app-bar-code',
  template: '<svg #drawing role="img" [attr.aria-label]="value()"></svg>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BarCodeComponent {
  readonly value = input.required<string>();
  /** Of the narrowest bar, in pixels. */
  readonly barWidth = input(1);

  private readonly drawing = viewChild.required<ElementRef<SVGSVGElement>>('drawing');

  constructor() {
    afterRenderEffect(() => {
      JsBarcode(this.drawing().nativeElement, this.value(), {
        format: 'CODE39',
        width: this.barWidth(),
        displayValue: false,
      });
    });
  }
}
