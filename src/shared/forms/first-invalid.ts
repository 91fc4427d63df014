import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

/** The messages of all fields appear first, and move what stands below them. */
const settlingTime = 300;

const focusFirstInvalid = (form: HTMLElement): void => {
  const field = form.querySelector<HTMLElement>('.invalid');
  field?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  // A control of several parts is no field itself.
  const place = field?.matches('input, textarea, button')
    ? field
    : field?.querySelector<HTMLElement>('input, button');
  place?.focus({ preventScroll: true });
};

/** Leads the citizen to the first field of the component that is not in order. */
export const injectScrollToFirstInvalid = (): (() => void) => {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const destroyRef = inject(DestroyRef);
  return () => {
    timer(settlingTime)
      .pipe(takeUntilDestroyed(destroyRef))
      .subscribe(() => focusFirstInvalid(element));
  };
};
