/*
 * Lets the citizen pick files and take them out again, while the list itself belongs to the parent
 * through the two-way files model. A choice passes through addFiles, and what comes back replaces
 * the list. From that list validity is worked out anew.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DropZoneComponent } from '@shared/uploads/drop-zone.component';
import { injectAnnounceFiles } from '@shared/uploads/announce-files';
import { acceptedFileTypes, addFiles, fitTogether, maxFiles, maxFileSizeMB } from '../../request-files';
import { FileTileComponent } from '../file-tile/file-tile.component';

/** Picks files and shows them; nothing leaves the device here. */
@Component({
  selector: 'app-file-attachment',
  imports: [DropZoneComponent, FileTileComponent, TranslatePipe],
  templateUrl: './file-attachment.component.html',
  styleUrl: './file-attachment.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileAttachmentComponent {
  readonly files = model.required<readonly File[]>();
  /** The files are more than can be sent together. */
  readonly hasError = input(false, { transform: booleanAttribute });

  protected readonly acceptedFileTypes = acceptedFileTypes;
  protected readonly limits = { count: maxFiles, size: maxFileSizeMB };
  protected readonly validity = computed(() => fitTogether(this.files()));

  private readonly announce = injectAnnounceFiles();

  protected onFileSelected(chosen: File[]): void {
    const before = this.files();
    this.files.set(addFiles(before, chosen));
    // A choice that adds nothing stays silent. Otherwise the whole list is announced, earlier
    // files included.
    if (this.files().length > before.length) this.announce(this.files());
  }

  protected removeFile(index: number): void {
    // Goes by position, so of two equal files just the one at the index leaves. The filter builds
    // a new array, which the signal needs to notice a change.
    this.files.update((files) => files.filter((_, position) => position !== index));
  }
}
