/*
 * Adds a way to close to the inherited link to the store, since this update may be put off.
 * Closing gives no result; the effect that opens the dialog has already stored the version by
 * then.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { UpdateDialog } from '../update-dialog';

@Component({
  selector: 'app-recommend-update-dialog',
  imports: [MatDialogTitle, TranslatePipe],
  templateUrl: './recommend-update-dialog.component.html',
  styleUrl: './recommend-update-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecommendUpdateDialogComponent extends UpdateDialog {
  private readonly dialogRef = inject(MatDialogRef);

  closeDialog(): void {
    this.dialogRef.close();
  }
}
