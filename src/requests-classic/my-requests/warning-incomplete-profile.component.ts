import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import type { ProfileField, UserProfile } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { findMissingFields } from '../request-rules';

export interface IncompleteProfileData {
  profile: UserProfile;
  hiddenFields: readonly ProfileField[];
}

/** Says what a town must know of the citizen before it takes a request, and leads to the profile. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'warning-incomplete-profile',
  imports: [DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title [title]="'requests.incomplete-profile.heading' | translate" (close)="closeDialog()" />
    <span class="dialog-icon icon-user-profile" aria-hidden="true"><span class="badge">!</span></span>
    <p>{{ 'requests.incomplete-profile.message' | translate }}</p>
    <ul class="fields">
      @for (field of missingFields; track field) {
        <li>{{ 'requests.incomplete-profile.fields.' + field | translate }}</li>
      }
    </ul>
    <div class="dialog-footer">
      <button type="button" class="nuvik-button" (click)="goToProfile()">
        <span class="icon-user-profile" aria-hidden="true"></span>
        {{ 'requests.incomplete-profile.my-profile' | translate }}
      </button>
    </div>
  `,
  styles: `
    .dialog-icon {
      position: relative;
      width: fit-content;
      margin-inline: auto;
      font-size: 64px;
    }

    .badge {
      position: absolute;
      right: -4px;
      bottom: -4px;
      width: 28px;
      border: 2px solid var(--surface);
      border-radius: 50%;
      background: var(--warning);
      color: var(--accent);
      font: 700 1rem/24px var(--font);
    }

    .fields {
      margin-top: 16px;
      color: var(--error-text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WarningIncompleteProfileComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly router = inject(Router);
  private readonly data = inject<IncompleteProfileData>(MAT_DIALOG_DATA);

  protected readonly missingFields = findMissingFields(this.data.profile, this.data.hiddenFields);

  protected goToProfile(): void {
    this.closeDialog();
    void this.router.navigateByUrl('/profile');
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }
}
