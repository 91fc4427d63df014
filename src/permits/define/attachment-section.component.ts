/*
 * Keeps one slot for each requested document, at the same position in both lists, and fills it
 * when a file of an accepted type is chosen. Confirming closes the dialog with the files once no
 * slot is empty. Cancelling closes it with undefined, by which the opener tells it from a
 * confirmed choice.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import type { RequiredDocument } from '../permit-records';

/** Takes one file for each document that an offer asks for, and closes with all of them in order. */
@Component({
  selector: 'app-attachment-section',
  imports: [DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title [title]="'user-permit.attachmentHeader' | translate" (close)="cancel()" />
    <div class="dialog-body">
      @for (document of documents; track $index) {
        <label>
          <span>{{ document.desc }}</span>
          <span class="zone" [class.zone--filled]="files()[$index]">
            <span [class]="files()[$index] ? 'icon-check' : 'icon-upload'" aria-hidden="true"></span>
            {{ files()[$index]?.name ?? document.note }}
            <input
              #chooser
              type="file"
              [accept]="accepted.join()"
              (change)="onFileSelected(chooser, $index)"
            />
          </span>
        </label>
      }
    </div>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="cancel()">
        {{ 'user-permit.cancel' | translate }}
      </button>
      <button type="button" class="nuvik-button" (click)="doAction()">
        {{ 'user-permit.confirm' | translate }}
      </button>
    </div>
  `,
  styleUrl: './attachment-section.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AttachmentSectionComponent {
  private readonly dialogRef = inject<MatDialogRef<AttachmentSectionComponent, File[]>>(MatDialogRef);
  private readonly dialogs = inject(DialogsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  protected readonly accepted = ['image/jpeg', 'image/gif', 'image/png', 'application/pdf'];
  protected readonly documents = inject<RequiredDocument[]>(MAT_DIALOG_DATA);
  /**
   * Starts with as many empty slots as there are documents, so that a row of the template is a
   * valid position here too.
   */
  protected readonly files = signal<readonly (File | undefined)[]>(this.documents.map(() => undefined));
  /**
   * Leaves out the empty slots but keeps the order of the rest, so a full list matches the
   * documents one by one.
   */
  private readonly chosen = computed(() => this.files().filter((file) => file !== undefined));

  /** Taking back the choice of a file leaves the earlier one, and so does a file that the vendor would refuse. */
  protected onFileSelected(chooser: HTMLInputElement, row: number): void {
    // Read before the chooser is cleared, since clearing also empties its list of files. It is
    // undefined when the citizen backs out of the browser's file window.
    const file = chooser.files?.[0];
    // Lets the same file be chosen again.
    chooser.value = '';
    if (!file) return;
    // The accept attribute only guides the browser's file window, so the type is checked here
    // again: a text/plain file gets the warning and its row keeps what it had. The with method
    // copies the list, and the new array is what makes the signal notify its readers.
    if (this.accepted.includes(file.type)) return this.files.update((files) => files.with(row, file));
    const { name } = file;
    this.messages.warning(
      this.translate.instant('common.uploadModal.fileWrongTypeError', { name }) as string,
    );
  }

  /**
   * With two documents and one file the lengths are 2 and 1, so the dialog stays open and a
   * message asks for the rest. An empty list of documents would pass at once, with an empty list
   * of files.
   */
  protected doAction(): void {
    if (this.chosen().length === this.documents.length) return this.dialogRef.close(this.chosen());
    this.dialogs
      .inform({
        title: this.translate.instant('user-permit.attachmentHeader'),
        body: "Vous devez ajouter les formulaires demandés pour l'achat",
        errorSeverity: DialogSeverity.Warning,
        close: 'OK',
      })
      .subscribe();
  }

  /**
   * Closes without a result, which addPermit filters out, so nothing reaches the basket.
   */
  protected cancel(): void {
    this.dialogRef.close();
  }
}
