import { Directive, ElementRef, inject, input } from '@angular/core';
import { selectDarkLogoUrl } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';

const productLogos = ['nuvik-logo', 'nuvik-app-logo', 'nuvik-logo-light'];

/** Puts the product logo, shown whole, in place of a picture that fails to load. */
@Directive({
  selector: 'img[appFallbackImg]',
  host: { '(error)': 'loadFallbackOnError()', '(load)': 'onLoad()' },
})
export class FallbackImgDirective {
  readonly appFallbackImg = input('');

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private readonly logo = inject(Store).selectSignal(selectDarkLogoUrl);
  private fallback?: string;

  protected loadFallbackOnError(): void {
    // The fallback itself may be missing; it is not tried twice.
    if (this.image.src === this.fallback) return;
    this.showWhole();
    this.image.src = this.appFallbackImg() || this.logo();
    this.fallback = this.image.src;
  }

  protected onLoad(): void {
    if (productLogos.some((name) => this.image.src.includes(name))) this.showWhole();
    // A carousel gives its cards new pictures.
    else if (this.image.src !== this.fallback) this.image.removeAttribute('style');
  }

  private showWhole(): void {
    this.image.setAttribute('style', 'min-width: auto; min-height: auto; object-fit: contain; width: 80%');
  }
}
