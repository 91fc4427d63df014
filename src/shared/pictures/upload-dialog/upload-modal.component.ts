/*
 * Collects files from three sources and closes the dialog with those that pass the type and size
 * checks. Drops, the file chooser and webcam captures all end in one method, which trims the
 * batch, filters it and updates the shared list. With autoComplete the dialog closes right after
 * that first batch; otherwise the list waits for confirmation and single entries can be removed.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Capacitor } from '@capacitor/core';
import { MessageService } from '@core/services/message/message.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '../../dialogs/dialog-title/dialog-title.component';
import { DragAndDropDirective } from './drag-and-drop.directive';
import { WebcamComponent } from './webcam.component';

export interface UploadModalOptions {
  title?: string;
  restrictionMessage?: string;
  /** MIME types; without them every file is accepted. */
  allowedFileTypes?: string[];
  /** In bytes. */
  maxFileSize?: number;
  multiple?: boolean;
  /** Closes with the first batch of files, without asking for a confirmation. */
  autoComplete?: boolean;
}

/** Takes files from a drop, the computer's file chooser or its camera, and closes with those that may pass. */
@Component({
  selector: 'app-upload-modal',
  imports: [DialogTitleComponent, DragAndDropDirective, TranslatePipe, WebcamComponent],
  templateUrl: './upload-modal.component.html',
  styleUrl: './upload-modal.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadModalComponent {
  private readonly dialogRef = inject<MatDialogRef<unknown, File[]>>(MatDialogRef);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /**
   * The caller's data is spread last and wins over the defaults; null data simply leaves them.
   */
  protected readonly options: UploadModalOptions = {
    multiple: false,
    autoComplete: false,
    ...inject<UploadModalOptions | null>(MAT_DIALOG_DATA),
  };
  protected readonly files = signal<File[]>([]);
  protected readonly displayWebcamOption = Capacitor.getPlatform() === 'web';
  protected readonly displayCamera = signal(false);

  protected onFileDropped(files: FileList): void {
    this.prepareFilesList([...files]);
  }

  protected fileBrowseHandler(input: HTMLInputElement): void {
    // Copied into an array before the input is cleared, because clearing also empties the input's
    // own file list.
    const files = [...(input.files ?? [])];
    // Lets the same file be chosen again.
    input.value = '';
    // An empty batch would otherwise replace a single selection with nothing, or close the dialog
    // under autoComplete.
    if (files.length) this.prepareFilesList(files);
  }

  protected handleImageCapture(picture: Blob): void {
    this.prepareFilesList([new File([picture], 'fileName.jpg', { type: picture.type })]);
  }

  protected removeFile(position: number): void {
    // Goes by position, since two files may share a name.
    this.files.update((files) => files.filter((_, index) => index !== position));
  }

  protected complete(): void {
    this.dialogRef.close(this.files());
  }

  protected closeModal(): void {
    // Closes with undefined, whereas complete() gives a list, even an empty one.
    this.dialogRef.close();
  }

  private prepareFilesList(batch: File[]): void {
    const { multiple, autoComplete } = this.options;
    // Without multiple, only the first file is considered, and the cut comes before the check: if
    // the first of two files is refused, the second is not tried.
    const accepted = (multiple ? batch : batch.slice(0, 1)).filter((file) => this.accepts(file));
    this.files.update((files) => (multiple ? [...files, ...accepted] : accepted));
    // Closes even when nothing was accepted, so the caller must expect an empty list.
    if (autoComplete) this.complete();
  }

  /**
   * Warns about each refused file as a side effect, so call it once per file. The type check comes
   * first, so a file draws one warning at most. A size equal to the limit passes, and a limit of 0
   * counts as none.
   */
  private accepts({ name, type, size }: File): boolean {
    const { allowedFileTypes, maxFileSize } = this.options;
    if (allowedFileTypes && !allowedFileTypes.includes(type)) {
      this.warn('common.uploadModal.fileWrongTypeError', { name });
      return false;
    }
    if (maxFileSize && size > maxFileSize) {
      this.warn('common.uploadModal.fileMaxSizeError', { name, limit: this.describeSize(maxFileSize) });
      return false;
    }
    return true;
  }

  private warn(key: string, parameters: Record<string, string>): void {
    this.messages.warning(this.translate.instant(key, parameters));
  }

  /**
   * Uses decimal units: 500,000 bytes become 500 kilobytes and 20,000,000 become 20 megabytes.
   */
  private describeSize(bytes: number): string {
    const [unit, size] = bytes < 1_000_000 ? ['kilobyte', bytes / 1000] : ['megabyte', bytes / 1_000_000];
    const language = this.translate.getCurrentLang() ?? 'en';
    return new Intl.NumberFormat(language, {
      style: 'unit',
      unit,
      unitDisplay: language === 'fr' ? 'short' : 'narrow',
      maximumFractionDigits: 1,
    }).format(size);
  }
}
