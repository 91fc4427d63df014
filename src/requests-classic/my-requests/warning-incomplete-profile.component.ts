/*
 * Lists the profile fields still missing for a request and offers the way to the profile page. The
 * opener passes the profile and the hidden fields, from which the list is computed once, so it
 * does not follow later changes of the profile.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import type { ProfileField, UserProfile } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { MissingFieldsComponent } from '@shared/dialogs/missing-fields/missing-fields.component';
import { findMissingFields } from '../request-rules';

/**
 * Both parts are needed: findMissingFields() takes the hidden fields along with the profile to
 * work out what is missing.
 */
export interface IncompleteProfileData {
  profile: UserProfile;
  hiddenFields: readonly ProfileField[];
}

/** Says what a town must know of the citizen before it takes a request, and leads to the profile. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'warning-incomplete-profile',
  imports: [DialogTitleComponent, MissingFieldsComponent, TranslatePipe],
  template: `
    <app-dialog-title [title]="'requests.incomplete-profile.heading' | translate" (close)="closeDialog()" />
    <app-missing-fields
      message="requests.incomplete-profile.message"
      texts="requests.incomplete-profile.fields."
      [fields]="missingFields"
    />
    <div class="dialog-actions">
      <button type="button" class="nuvik-button" (click)="goToProfile()">
        <span class="icon-user-profile" aria-hidden="true"></span>
        {{ 'requests.incomplete-profile.my-profile' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WarningIncompleteProfileComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly router = inject(Router);
  private readonly data = inject<IncompleteProfileData>(MAT_DIALOG_DATA);

  /**
   * Must stay below data, because field initialisers run from top to bottom and this one reads it.
   */
  protected readonly missingFields = findMissingFields(this.data.profile, this.data.hiddenFields);

  /**
   * Closes the dialog before leaving, so that it does not stay open over the profile page. The
   * promise of the navigation is dropped on purpose, as nothing here waits for it.
   */
  protected goToProfile(): void {
    this.closeDialog();
    void this.router.navigateByUrl('/profile');
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }
}
