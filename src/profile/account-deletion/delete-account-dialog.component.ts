/*
 * Takes the id from the first profile the store yields, has that account deleted, and reports the
 * outcome as the dialog's result: true after a deletion, false when the citizen leaves. The
 * loading signal ties the methods together: while it is set, a second deletion is refused and
 * closeDialog does nothing. A failure clears it again and leaves the dialog open.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { selectProfile } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { filter, switchMap, take } from 'rxjs';

/** Deletes the account once the citizen confirms, and closes with true when that is done. */
@Component({
  selector: 'app-delete-account-dialog',
  imports: [DialogTitleComponent, IrrevocableDirective, LoadingButtonComponent, TranslatePipe],
  templateUrl: './delete-account-dialog.component.html',
  styleUrl: './delete-account-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteAccountDialogComponent {
  private readonly dialogRef = inject<MatDialogRef<DeleteAccountDialogComponent, boolean>>(MatDialogRef);
  private readonly store = inject(Store);
  private readonly users = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly loading = signal(false);

  constructor() {
    // Going back in the browser counts as leaving, so it passes through closeDialog and its check.
    // Location outlives the dialog, which is why the subscription has to be ended by hand.
    const back = inject(Location).subscribe(() => this.closeDialog());
    this.destroyRef.onDestroy(() => back.unsubscribe());
  }

  protected deleteAccount(): void {
    if (this.loading()) return;
    this.setLoading(true);
    // Without take(1), a later change of the profile in the store would send a second deletion.
    this.store
      .select(selectProfile)
      .pipe(
        filter(Boolean),
        take(1),
        switchMap(({ id }) => this.users.deleteAccount(id)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        // Closes directly, because loading is still set here and closeDialog would refuse.
        next: () => this.dialogRef.close(true),
        error: () => {
          this.setLoading(false);
          this.messages.error(this.translate.instant('pages.profile.deleteAccountDialog.messages.error'));
        },
      });
  }

  protected closeDialog(): void {
    // disableClose stops the backdrop and the Escape key but not a call of close, so this path
    // needs its own check.
    if (!this.loading()) this.dialogRef.close(false);
  }

  /** Whoever left meanwhile would stay signed in to an account that is gone. */
  private setLoading(loading: boolean): void {
    this.loading.set(loading);
    this.dialogRef.disableClose = loading;
  }
}
