/*
 * Shows one permit without changing it, in a colour chosen by its status, and closes without a
 * result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import type { PermitEntry } from '../permit-records';
import { dialogColour } from '../permit-rules';
import { PermitStatusComponent } from '../status/permit-status.component';
import { AttachmentLinksComponent } from './attachment-links.component';

/** All about a town's permit, to read. */
@Component({
  selector: 'app-dialog-permit-details',
  imports: [
    AttachmentLinksComponent,
    DialogTitleComponent,
    PermitStatusComponent,
    RichTextComponent,
    TranslatePipe,
  ],
  templateUrl: './dialog-permit-details.component.html',
  styleUrl: './permit-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogPermitDetailsComponent {
  private readonly dialogRef = inject<MatDialogRef<DialogPermitDetailsComponent>>(MatDialogRef);
  /**
   * A plain entry, not the card's signal: it stays as it was when the dialog opened, even if the
   * card changes later.
   */
  protected readonly permit = inject<PermitEntry>(MAT_DIALOG_DATA);
  /**
   * Needs the permit above to be set first. Worked out once, which is enough because the entry is
   * not replaced while the dialog is open.
   */
  protected readonly colour = dialogColour(this.permit.status);

  protected closeClick(): void {
    this.dialogRef.close();
  }
}
