/*
 * Shows which profile fields stand between a person and a card, and sends the person to the page
 * that holds them. The opener passes the profile, the required field names and whether a relative
 * is concerned. That last flag picks both the message and the button, so a relative's gaps lead to
 * the family page and one's own to the profile page. Closing from the title navigates nowhere.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { MissingFieldsComponent } from '@shared/dialogs/missing-fields/missing-fields.component';
import { type CardHolder, missingFields } from '../card-rules';

export interface IncompleteProfileDialogData {
  profile: CardHolder;
  /**
   * `obtain` in the card actions checks this same list before it opens the dialog, so at least one
   * field is missing by then.
   */
  requiredFields: readonly string[];
  onBehalfOfFamilyMember: boolean;
}

/** Lists what a profile lacks for a card, and leads to where it is filled in. */
@Component({
  selector: 'app-incomplete-profile-dialog',
  imports: [DialogTitleComponent, MissingFieldsComponent, TranslatePipe],
  template: `
    <app-dialog-title [title]="'user-cards.incomplete-profile.heading' | translate" (close)="closeDialog()" />
    <app-missing-fields
      texts="user-cards.incomplete-profile.fields."
      [fields]="missingFields"
      [message]="
        data.onBehalfOfFamilyMember
          ? 'user-cards.incomplete-profile.family-message'
          : 'user-cards.incomplete-profile.message'
      "
    />
    <div class="dialog-actions">
      @if (data.onBehalfOfFamilyMember) {
        <button type="button" class="nuvik-button" (click)="goToFamily()">
          <span class="icon-family" aria-hidden="true"></span>
          {{ 'user-cards.incomplete-profile.my-family' | translate }}
        </button>
      } @else {
        <button type="button" class="nuvik-button" (click)="goToProfile()">
          <span class="icon-user-profile" aria-hidden="true"></span>
          {{ 'user-cards.incomplete-profile.my-profile' | translate }}
        </button>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IncompleteProfileDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly router = inject(Router);

  protected readonly data = inject<IncompleteProfileDialogData>(MAT_DIALOG_DATA);
  /**
   * Must stay below `data`, since field initialisers run in order. Worked out once: later changes
   * to the profile do not show in an open dialog.
   */
  protected readonly missingFields = missingFields(this.data.profile, this.data.requiredFields);

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  protected goToProfile(): void {
    this.leaveFor('/profile');
  }

  protected goToFamily(): void {
    this.leaveFor('/family');
  }

  /**
   * Closes the dialog explicitly, so that it does not stay on top of the page it leads to.
   */
  private leaveFor(page: string): void {
    this.dialogRef.close();
    void this.router.navigateByUrl(page);
  }
}
