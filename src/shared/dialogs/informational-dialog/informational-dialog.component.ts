/*
 * Shows a message in a dialog, with a title, an HTML body and an icon that tells how serious it
 * is. The opener passes everything as dialog data, which the fields read once when the component
 * is created. The icon is worked out from the severity on request, and closing hands no result
 * back to the opener.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { InlineHtmlPipe } from '../../pipes/inline-html.pipe';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';

export enum DialogSeverity {
  Info = 'info',
  Warning = 'warning',
  Error = 'error',
  Critical = 'critical',
}

export interface InformationalDialogData {
  title: string;
  /** HTML. */
  body: string;
  hideIcon?: boolean;
  /** Without one, the dialog tells of a success. */
  errorSeverity?: DialogSeverity;
  /** The button's word; else "Close". */
  close?: string;
}

/**
 * Typed as unknown so that includes() also accepts an undefined severity.
 */
const severities: readonly unknown[] = Object.values(DialogSeverity);

@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'informational-dialog',
  imports: [DialogTitleComponent, InlineHtmlPipe, TranslatePipe],
  templateUrl: './informational-dialog.component.html',
  styleUrl: './informational-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InformationalDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly data = inject<InformationalDialogData>(MAT_DIALOG_DATA);

  protected readonly title = this.data.title;
  protected readonly body = this.data.body;
  protected readonly closeText = this.data.close;
  protected readonly hideIcon = this.data.hideIcon ?? false;

  /**
   * Only a listed severity gives the warning icon: 'error' becomes 'icon-warning error', while
   * undefined or an unlisted value falls to the success icon.
   */
  protected getIconClass(): string {
    const { errorSeverity } = this.data;
    return severities.includes(errorSeverity) ? `icon-warning ${errorSeverity}` : 'icon-check-circle success';
  }

  protected close(): void {
    this.dialogRef.close();
  }
}
