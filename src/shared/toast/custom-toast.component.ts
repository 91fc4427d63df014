import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WINDOW } from '@core/services/window';
import { Toast } from 'ngx-toastr';
import { filter, fromEvent } from 'rxjs';
import { InlineHtmlPipe } from '../pipes/inline-html.pipe';

const icons: Record<string, string | undefined> = {
  'toast-icon custom-toast-info': 'icon-info',
  'toast-icon custom-toast-warning': 'icon-warning',
  'toast-icon custom-toast-error': 'icon-warning',
};

/** Draws a toast; timers, hovering and dismissal are the toast service's own. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the toast service creates it on a plain element
  selector: '[custom-toast-component]',
  imports: [InlineHtmlPipe],
  templateUrl: './custom-toast.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:resize)': 'isLargeScreen.set(isLarge())' },
})
export class CustomToastComponent extends Toast {
  private readonly window = inject(WINDOW);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly messageType = this.toastPackage.config.toastClass;
  protected readonly isLargeScreen = signal(this.isLarge());
  protected readonly icon = computed(() =>
    this.messageType === 'toast-icon custom-toast-check'
      ? this.isLargeScreen()
        ? 'icon-check'
        : 'icon-check-circle'
      : icons[this.messageType],
  );

  constructor() {
    super();
    afterNextRender(() => this.raise());
    // A dialog that opens later would cover the toast.
    fromEvent<ToggleEvent>(document, 'toggle', { capture: true })
      .pipe(
        filter(({ newState, target }) => newState === 'open' && target !== this.container()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.raise());
  }

  protected isLarge(): boolean {
    return this.window.innerWidth > 600;
  }

  /** Open dialogs are in the browser's top layer, which no stacking order reaches from outside. */
  private raise(): void {
    const container = this.container();
    // A toast may go before it was ever drawn.
    if (!container?.isConnected || !container.showPopover) return;
    container.popover = 'manual';
    container.hidePopover();
    container.showPopover();
  }

  private container(): HTMLElement | null {
    return this.host.closest('.overlay-container');
  }
}
