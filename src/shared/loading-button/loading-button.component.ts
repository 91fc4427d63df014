import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';

/**
 * A button whose text gives way to a spinner while its action runs. It keeps the focus meanwhile, so the page
 * itself has to ignore a second press.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- stays a native button
  selector: 'button[appLoadingButton]',
  imports: [MatProgressSpinner],
  template: `
    @if (loading()) {
      <mat-spinner diameter="20" aria-hidden="true" [attr.tabindex]="null" />
    }
    <span [class.visually-hidden]="loading()"><ng-content /></span>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.is-disabled]': 'isOff()', '[attr.aria-disabled]': 'isOff() || null' },
})
export class LoadingButtonComponent {
  readonly loading = input(false, { alias: 'appLoadingButton' });
  /** There is nothing to act on yet. */
  readonly inactive = input(false, { transform: booleanAttribute });
  protected readonly isOff = computed(() => this.loading() || this.inactive());
  private readonly element = inject<ElementRef<HTMLButtonElement>>(ElementRef);

  focus(): void {
    this.element.nativeElement.focus();
  }
}
