/*
 * Lists files as square tiles and reports which one is to go. The parent owns the list: `remove`
 * only sends a position, and the tile stays until the parent passes a list without it. A type that
 * begins with 'image/' draws the address as a picture with the name as its alternative text; any
 * other type gets an icon and its name, cut after two lines. While `loading` is set, a spinner
 * tile follows the last file.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { TranslatePipe } from '@ngx-translate/core';

export interface UploadedFile {
  /**
   * Also the key by which the loop tells tiles apart, so it should be unique within a list.
   */
  url: string;
  file: Pick<File, 'name' | 'type'>;
}

/** Uploaded documents: a picture shows itself, any other file its name. */
@Component({
  selector: 'app-file-tiles',
  imports: [MatProgressSpinner, TranslatePipe],
  template: `
    <ul class="tiles">
      @for (entry of files(); track entry.url) {
        <li class="tile">
          @if (entry.file.type.startsWith('image/')) {
            <img [src]="entry.url" [alt]="entry.file.name" />
          } @else {
            <span class="icon-pdf" aria-hidden="true"></span>
            <span class="name">{{ entry.file.name }}</span>
          }
          @if (removable()) {
            <button
              type="button"
              class="icon-close"
              [attr.aria-label]="'common.uploadModal.removeFile' | translate: { name: entry.file.name }"
              (click)="remove.emit($index)"
            ></button>
          }
        </li>
      }
      @if (loading()) {
        <li class="tile"><mat-spinner diameter="50" [attr.aria-label]="'common.loading' | translate" /></li>
      }
    </ul>
  `,
  styles: `
    @use 'mixins';

    .tiles {
      display: flex;
      flex-wrap: wrap;
      gap: 16px;
    }

    .tile {
      position: relative;
      display: grid;
      place-items: center;
      align-content: center;
      gap: 8px;
      width: 104px;
      height: 104px;
      padding: 8px;
      border: 1px solid var(--line);
      border-radius: var(--radius);
      background: var(--ground);
    }

    img {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      border-radius: inherit;
      object-fit: cover;
    }

    .icon-pdf {
      color: var(--slate);
      font-size: 2rem;
    }

    .name {
      display: -webkit-box;
      max-width: 100%;
      overflow: hidden;
      font-size: 0.75rem;
      line-height: 1.3;
      text-align: center;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    button {
      @include mixins.touch-area;

      position: absolute;
      top: -10px;
      right: -10px;
      width: 28px;
      height: 28px;
      border: 2px solid var(--surface);
      border-radius: 50%;
      background: var(--slate);
      color: #fff;
      font-size: 0.75rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileTilesComponent {
  /**
   * Its order matters: `remove` answers with an index into this very list.
   */
  readonly files = input.required<readonly UploadedFile[]>();
  readonly removable = input(false, { transform: booleanAttribute });
  /** Another file is on its way. */
  readonly loading = input(false);
  /** The position of the tile. */
  readonly remove = output<number>();
}
