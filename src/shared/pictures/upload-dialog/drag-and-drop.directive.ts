/*
 * Turns drag events on its host into a list of dropped files and a highlight class.
 */
import { Directive, output, signal } from '@angular/core';

/** Makes its element a place to drop files on. */
@Directive({
  selector: '[appDragAndDrop]',
  host: {
    '[class.fileover]': 'fileOver()',
    '(dragover)': 'hover($event, true)',
    '(dragleave)': 'hover($event, false)',
    '(drop)': 'drop($event)',
  },
})
export class DragAndDropDirective {
  readonly fileDropped = output<FileList>();

  protected readonly fileOver = signal(false);

  protected hover(event: DragEvent, isOver: boolean): void {
    // Without this on dragover the browser refuses the drop, and on drop it may open the file
    // itself.
    event.preventDefault();
    event.stopPropagation();
    this.fileOver.set(isOver);
  }

  protected drop(event: DragEvent): void {
    // No dragleave follows a drop, so the highlight is cleared here.
    this.hover(event, false);
    const files = event.dataTransfer?.files;
    // Dragged text or links carry no files and emit nothing.
    if (files?.length) this.fileDropped.emit(files);
  }
}
