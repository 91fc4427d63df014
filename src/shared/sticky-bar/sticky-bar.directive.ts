import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

const scrollerOf = (element: HTMLElement): HTMLElement => {
  let parent = element.parentElement;
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement;
  return parent ?? document.documentElement;
};

/**
 * On a bar that stays in sight while the page scrolls under it: what the keyboard reaches comes to rest beside the
 * bar, never behind it.
 */
@Directive({ selector: '[appStickyBar]' })
export class StickyBarDirective {
  constructor() {
    const bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const scroller = scrollerOf(bar);
      const release = () => {
        for (const edge of kept) scroller.style.removeProperty(`scroll-padding-${edge}`);
      };
      let kept: ('top' | 'bottom')[] = [];
      const sizes = new ResizeObserver(() => {
        release();
        const style = getComputedStyle(bar);
        kept = (['top', 'bottom'] as const).filter(
          (edge) => style.position === 'sticky' && style[edge] !== 'auto',
        );
        for (const edge of kept) {
          // The bar's offset counts from the padding.
          const padding = getComputedStyle(scroller).getPropertyValue(`padding-${edge}`);
          const room = parseFloat(padding) + parseFloat(style[edge]) + bar.offsetHeight;
          scroller.style.setProperty(`scroll-padding-${edge}`, `${room}px`);
        }
      });
      sizes.observe(bar);
      sizes.observe(scroller);
      destroyRef.onDestroy(() => {
        sizes.disconnect();
        release();
      });
    });
  }
}
