import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '../../loading-button/loading-button.component';
import { InlineHtmlPipe } from '../../pipes/inline-html.pipe';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';

interface ConfirmDialogButton {
  text: string;
  class: string;
}

export interface ConfirmDialogData {
  title: string;
  icon?: { name: string; color: string };
  /** HTML; a span with the class "bold" stands out. */
  body: string;
  /** A button that is absent is not drawn. */
  buttons?: { cancel?: ConfirmDialogButton; confirm?: ConfirmDialogButton };
  /** The second tap of a double tap must not be taken for a yes. */
  isIrrevocable?: boolean;
}

/** Asks a question. It never closes itself: its opener listens to `onSubmit`, acts, and closes it. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'confirm-dialog',
  imports: [DialogTitleComponent, InlineHtmlPipe, IrrevocableDirective, LoadingButtonComponent],
  templateUrl: './confirm-dialog.component.html',
  styleUrl: './confirm-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmDialogComponent {
  protected readonly data = inject<ConfirmDialogData>(MAT_DIALOG_DATA);

  /** Set by the opener while its action runs. */
  readonly loading = signal(false);
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onSubmit = output<boolean>();

  protected confirm(): void {
    this.onSubmit.emit(true);
  }

  protected cancel(): void {
    this.onSubmit.emit(false);
  }
}
