/*
 * Shows a translated notice that its opener puts in place of the deletion dialog. Neither way of
 * closing it carries a decision, so nothing is deleted after it. The notice is bound as HTML, so
 * its translation may hold markup.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogClose, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';

/** Says that a vehicle stays as long as a permit names it. */
@Component({
  selector: 'app-dialog-fail',
  imports: [DialogTitleComponent, MatDialogClose, TranslatePipe],
  template: `
    <app-dialog-title [title]="'user-permit.dontDelete' | translate" (close)="dialogRef.close()" />
    <p class="dialog-body" [innerHTML]="'user-permit.dontDeleteText' | translate"></p>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button" matDialogClose>
        {{ 'common.close' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitDialogFailComponent {
  /**
   * Protected, not private, because the template closes the dialog through it.
   */
  protected readonly dialogRef = inject<MatDialogRef<PermitDialogFailComponent>>(MatDialogRef);
}
