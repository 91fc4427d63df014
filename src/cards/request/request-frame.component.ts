import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatDialogTitle } from '@angular/material/dialog';
import type { CardType } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { skip } from 'rxjs';
import { injectCardConfig, injectTextOf } from '../card-config';

/** What the dialogs about a card share: the card's badge and the heading, the steps, and the row of buttons. */
@Component({
  selector: 'app-request-frame',
  imports: [MatDialogTitle, TranslatePipe],
  templateUrl: './request-frame.component.html',
  styleUrl: './request-frame.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestFrameComponent {
  readonly cardType = input.required<CardType>();
  readonly heading = input.required<string>();
  /** Keys of the steps' names; a dialog of one step names none. */
  readonly steps = input<readonly string[]>([]);
  /** The position of the current step. */
  readonly current = input(0);
  readonly closable = input(false, { transform: booleanAttribute });
  /** While a request runs. */
  readonly busy = input(false);
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly close = output();

  private readonly cardConfig = injectCardConfig(this.cardType);
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  protected readonly identity = computed(() => this.cardConfig()?.identity);
  protected readonly textOf = injectTextOf();

  constructor() {
    toObservable(this.current)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => {
        const { nativeElement } = this.content();
        // The button that led here may be gone.
        nativeElement.focus({ preventScroll: true });
        nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start', inline: 'nearest' });
      });
  }
}
