/*
 * Shows one picture in a dialog of its own, with a button that closes it and gives back no result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';

/** A picture as large as the screen. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'modal-image',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="nuvik-icon-button icon-close"
      [attr.aria-label]="'common.close' | translate"
      (click)="close()"
    ></button>
    <img [src]="src" [alt]="'requests.detail.image' | translate" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }

    button {
      justify-self: end;
      color: #eaeaea;

      &:hover {
        background: #333 !important;
      }
    }

    img {
      width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ModalImageComponent {
  private readonly dialogRef = inject(MatDialogRef);
  /**
   * Read once when the dialog is created, so another picture needs another dialog. Whoever opens
   * it must pass data with a src, as viewImage() of the request dialog does; it goes unchanged
   * into the image.
   */
  protected readonly src = inject<{ src: string }>(MAT_DIALOG_DATA).src;

  protected close(): void {
    this.dialogRef.close();
  }
}
