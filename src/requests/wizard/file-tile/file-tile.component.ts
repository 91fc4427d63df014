import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ObjectUrlPipe } from '@shared/pictures/object-url.pipe';
import { determineFileType, documentPictures, formatFileSize } from '../../request-files';

/** A picked file: what is in it, its name and size, and a way to take it out again. */
@Component({
  selector: 'app-file-tile',
  imports: [ObjectUrlPipe, TranslatePipe],
  templateUrl: './file-tile.component.html',
  styleUrl: './file-tile.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileTileComponent {
  readonly file = input.required<File>();
  /** Whether it fits with the others; no mark when nobody asks. */
  readonly isValid = input<boolean>();
  readonly disabled = input(false);
  readonly removed = output();

  protected readonly isBroken = signal(false);
  protected readonly kind = computed(() => determineFileType(this.file()));
  protected readonly document = computed(() => documentPictures[this.kind()]);
  protected readonly size = computed(() => formatFileSize(this.file().size));
}
