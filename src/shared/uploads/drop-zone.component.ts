/*
 * Draws a dashed box and hands the files dropped on it or chosen through it to the parent, as one
 * array per batch. The label wraps a visually hidden file input, so a click on the box opens the
 * browser's chooser without any code here. Both ways end in the `files` output; the component
 * neither keeps the files nor uploads them.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { DragAndDropDirective } from '../pictures/upload-dialog/drag-and-drop.directive';

/** A box that takes several files at once: dropped on it, or chosen after a click. */
@Component({
  selector: 'app-drop-zone',
  imports: [DragAndDropDirective],
  template: `
    <label class="zone" [class.is-compact]="compact()" appDragAndDrop (fileDropped)="files.emit([...$event])">
      <input
        #chooser
        type="file"
        class="visually-hidden"
        multiple
        [accept]="accept()"
        (change)="browse(chooser)"
      />
      <span class="icon-upload" aria-hidden="true"></span>
      <span><ng-content /></span>
    </label>
  `,
  styles: `
    @use 'mixins';

    .zone {
      position: relative;
      display: grid;
      justify-items: center;
      align-content: center;
      gap: 8px;
      min-height: 120px;
      padding: 16px;
      border: 2px dashed var(--zone-line, var(--outline));
      border-radius: var(--radius);
      background: var(--ground);
      font-weight: 600;
      text-align: center;
      cursor: pointer;
      transition: border-color var(--motion);

      &:hover {
        border-color: var(--slate);
      }

      &.fileover {
        border-color: var(--accent);
        background: color-mix(in srgb, #fff 50%, var(--ground));
      }

      @include mixins.ring-of-field;

      &.is-compact {
        min-height: 0;
        grid-auto-flow: column;
        justify-content: center;
        align-items: center;
      }
    }

    .icon-upload {
      color: var(--slate);
      font-size: 1.5rem;
      transition: scale var(--motion);

      .fileover & {
        scale: 1.4;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DropZoneComponent {
  /** What the chooser offers; dropped files are the page's to judge. */
  readonly accept = input('');
  /**
   * The bare attribute `compact` counts as true; it drops the minimum height and puts icon and
   * text side by side.
   */
  readonly compact = input(false, { transform: booleanAttribute });
  readonly files = output<File[]>();

  protected browse(chooser: HTMLInputElement): void {
    // Copied before the input is emptied below, because clearing `value` clears `chooser.files`
    // too.
    const files = [...(chooser.files ?? [])];
    // Lets the same file be chosen again.
    chooser.value = '';
    // An empty choice is not passed on, so a batch from the chooser holds at least one file.
    if (files.length) this.files.emit(files);
  }
}
