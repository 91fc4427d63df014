import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { type CardHolder, missingFields } from '../card-rules';

export interface IncompleteProfileDialogData {
  profile: CardHolder;
  requiredFields: readonly string[];
  onBehalfOfFamilyMember: boolean;
}

/** Lists what a profile lacks for a card, and leads to where it is filled in. */
@Component({
  selector: 'app-incomplete-profile-dialog',
  imports: [DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title [title]="'user-cards.incomplete-profile.heading' | translate" (close)="closeDialog()" />
    <div class="body">
      <span class="profile icon-user-profile" aria-hidden="true"><span class="mark">!</span></span>
      <p>
        {{
          (data.onBehalfOfFamilyMember
            ? 'user-cards.incomplete-profile.family-message'
            : 'user-cards.incomplete-profile.message'
          ) | translate
        }}
      </p>
      <ul class="fields">
        @for (field of missingFields; track $index) {
          <li>{{ 'user-cards.incomplete-profile.fields.' + field | translate }}</li>
        }
      </ul>
    </div>
    <div class="actions">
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
  styles: `
    .body {
      display: grid;
      justify-items: center;
      gap: 16px;
      margin-bottom: 24px;
      text-align: center;
    }

    .profile {
      position: relative;
      color: var(--slate);
      font-size: 4rem;
    }

    .mark {
      position: absolute;
      right: -8px;
      bottom: 0;
      width: 28px;
      height: 28px;
      border: 2px solid var(--surface);
      border-radius: 50%;
      background: var(--error-text);
      color: #fff;
      font: 700 1rem / 24px var(--font);
    }

    .fields {
      color: var(--error-text);
      font-weight: 600;
    }

    .actions {
      display: flex;
      justify-content: flex-end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IncompleteProfileDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly router = inject(Router);

  protected readonly data = inject<IncompleteProfileDialogData>(MAT_DIALOG_DATA);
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

  private leaveFor(page: string): void {
    this.dialogRef.close();
    void this.router.navigateByUrl(page);
  }
}
