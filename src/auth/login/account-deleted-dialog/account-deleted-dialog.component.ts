/*
 * Confirms that the account has been deleted. The title's close event and the button both end in
 * closeDialog, which clears the query parameter that makes the login page open this dialog, then
 * closes it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';

@Component({
  selector: 'app-account-deleted-dialog',
  imports: [DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title
      [title]="'pages.login.deletedAccountDialog.title' | translate"
      (close)="closeDialog()"
    />
    <p class="dialog-body">{{ 'pages.login.deletedAccountDialog.deletedSuccess' | translate }}</p>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button nuvik-button--blue" (click)="closeDialog()">
        {{ 'common.close' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountDeletedDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly router = inject(Router);

  protected closeDialog(): void {
    // Null drops deletedAccount from the address while merge keeps the other parameters; left
    // there, a reload of the page would open the dialog again.
    void this.router.navigate([], { queryParams: { deletedAccount: null }, queryParamsHandling: 'merge' });
    this.dialogRef.close();
  }
}
