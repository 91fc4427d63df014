import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { siteAddress } from '@core/services/web-address';
import { privateSettings } from '@environments';
import type { ContactInformation } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';

/** For whoever does not know their collection area: where it can be looked up, and who answers questions. */
@Component({
  selector: 'app-contact-city-dialog',
  imports: [DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title
      [title]="'dialogs.cityContactInformation.title' | translate"
      (close)="dialogRef.close()"
    />
    <div class="dialog-body">
      <p>
        {{ 'dialogs.cityContactInformation.description' | translate }}
        <a target="_blank" rel="noopener noreferrer" [href]="website">{{
          'dialogs.cityContactInformation.cityLink' | translate
        }}</a>
      </p>
      <p>
        {{ 'dialogs.cityContactInformation.moreInfoNuvik' | translate }}
        <a [href]="supportAddress">{{ 'dialogs.cityContactInformation.email' | translate }}</a>
      </p>
    </div>
    <div class="dialog-actions">
      <button type="button" class="nuvik-button" (click)="dialogRef.close()">
        {{ 'common.close' | translate }}
      </button>
    </div>
  `,
  styles: `
    p + p {
      margin-top: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactCityDialogComponent {
  protected readonly dialogRef = inject(MatDialogRef);
  protected readonly website = siteAddress(
    inject<{ contactInformation: ContactInformation }>(MAT_DIALOG_DATA).contactInformation.website,
  );
  protected readonly supportAddress = `mailto:${privateSettings.SUPPORT_EMAIL}`;
}
