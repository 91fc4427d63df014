/*
 * Opens shared overlays with fixed sample content: a page block, two kinds of dialog, an action
 * sheet and a bottom sheet. The page block ends by a timer, and the others are handed to the
 * Material or sheet services with their data. The confirm dialog and the action sheet both report
 * to the one `answer` signal, so a later outcome replaces the earlier one. The bottom sheet shows
 * the small content component declared first, which calls the sheet service itself to switch to
 * full screen.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { MatBottomSheet } from '@angular/material/bottom-sheet';
import { MatDialog } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { PageOverlayService } from '@core/services/page-overlay.service';
import { environment } from '@environments';
import { InfoBannerComponent } from '@shared/banners/info-banner/info-banner.component';
import {
  ConfirmDialogComponent,
  type ConfirmDialogData,
} from '@shared/dialogs/confirm-dialog/confirm-dialog.component';
import {
  DialogSeverity,
  InformationalDialogComponent,
  type InformationalDialogData,
} from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { TimeFormatPipe } from '@shared/pipes/time-format.pipe';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import {
  BottomSheetComponent,
  type BottomSheetData,
} from '@shared/sheets/action-sheet/action-sheet.component';
import type { BottomSheetConfig } from '@shared/sheets/bottom-sheet/bottom-sheet-ref';
import { BottomSheetService } from '@shared/sheets/bottom-sheet/bottom-sheet.service';

@Component({
  selector: 'app-kit-sheet-content',
  template: `
    <h2>{{ data() }}</h2>
    <button type="button" class="nuvik-button" (click)="sheets.getTopSheet()?.toggleFullScreenMode()">
      Full screen
    </button>
    @for (row of rows; track row) {
      <p>Request no. {{ row }}</p>
    }
  `,
  styles: ':host { display: grid; justify-items: start; gap: 12px; padding: 24px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class KitSheetContentComponent {
  readonly data = input('');
  /**
   * The button toggles whichever sheet is on top at the time of the click; with no sheet open, the
   * optional call does nothing.
   */
  protected readonly sheets = inject(BottomSheetService);
  /**
   * Indexes start at 0, so the added 1 gives the rows 1 to 30. The numbers differ from one
   * another, which `track row` relies on.
   */
  protected readonly rows = Array.from({ length: 30 }, (_, index) => index + 1);
}

@Component({
  selector: 'app-kit-overlays',
  imports: [FallbackImgDirective, InfoBannerComponent, RichTextComponent, TimeFormatPipe],
  templateUrl: './kit-overlays.component.html',
  styles: `
    :host {
      display: grid;
      gap: 16px;
      margin-top: 32px;
    }

    p {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KitOverlaysComponent {
  protected readonly message = inject(MessageService);
  private readonly pageOverlay = inject(PageOverlayService);
  private readonly dialog = inject(MatDialog);
  private readonly actionSheet = inject(MatBottomSheet);
  private readonly sheets = inject(BottomSheetService);

  /**
   * Read from the enum, so a severity added there joins this list without a change here.
   */
  protected readonly severities = Object.values(DialogSeverity);
  protected readonly answer = signal('');
  protected readonly bannerShown = signal(true);
  protected readonly longText = 'Le lien entre votre compte nuvik+ et votre compte municipal est expiré.';
  /**
   * Sample for rich text that mixes ordinary markup with inline styles, handlers, a script and a
   * frame. `ASSETS_URL` is joined directly to `scenes/` and so has to end in a slash: `/a/` gives
   * `/a/scenes/street.svg`, but `/a` would give `/ascenes/street.svg`.
   */
  protected readonly html = `
    <h4 style="color: #3d7a05">Opening <em>hours</em></h4>
    <p onclick="alert(1)">Read the <a href="https://example.org" target="_blank">notice</a> or
    <a href="javascript:alert(1)">this one</a>.</p>
    <script>alert(1)</script>
    <iframe title="Map" src="${environment.ASSETS_URL}scenes/street.svg" width="200" height="80"></iframe>`;

  /**
   * The timer does not belong to the component: the block is lifted after two seconds even if the
   * component is destroyed in the meantime.
   */
  protected blockPage(): void {
    this.pageOverlay.start();
    setTimeout(() => this.pageOverlay.stop(), 2000);
  }

  /**
   * Only `DialogSeverity.Error` gets the error panel class; another severity, or none, falls to
   * `informational-dialog`. The body carries markup, not plain text.
   */
  protected inform(errorSeverity?: DialogSeverity): void {
    this.dialog.open<InformationalDialogComponent, InformationalDialogData>(InformationalDialogComponent, {
      panelClass: errorSeverity === DialogSeverity.Error ? 'nuvik-error-dialog' : 'informational-dialog',
      autoFocus: false,
      data: { title: 'Une erreur est survenue', body: `${this.longText} <b>Merci.</b>`, errorSeverity },
    });
  }

  protected confirm(): void {
    const ref = this.dialog.open<ConfirmDialogComponent, ConfirmDialogData>(ConfirmDialogComponent, {
      panelClass: 'confirm-dialog',
      autoFocus: false,
      width: '100%',
      maxWidth: '580px',
      data: {
        title: 'Supprimer la carte de paiement',
        icon: { name: 'icon-warning', color: '#f03a47' },
        body: "Voulez-vous vraiment supprimer <span class='bold'>Ma carte</span> de vos options de paiement ?",
        buttons: {
          cancel: { text: 'Annuler', class: 'nuvik-button nuvik-button--lightblue' },
          confirm: { text: 'Supprimer', class: 'nuvik-button nuvik-button--red' },
        },
      },
    });
    // The dialog does not close by its own answer here: a refusal closes it at once, while a
    // consent shows the loading state for two seconds first. `answer` changes before either close.
    ref.componentInstance.onSubmit.subscribe((agreed) => {
      this.answer.set(agreed ? 'Confirmed' : 'Refused');
      if (!agreed) return ref.close();
      ref.componentInstance.loading.set(true);
      setTimeout(() => ref.close(), 2000);
    });
  }

  /**
   * `afterDismissed` emits once and completes, so the subscription needs no clean-up. A sheet
   * dismissed without a result gives `undefined`, which becomes 'No choice'.
   */
  protected chooseAction(): void {
    this.actionSheet
      .open<BottomSheetComponent, BottomSheetData, string>(BottomSheetComponent, {
        ariaLabel: 'Photo',
        data: {
          actions: [
            { text: 'Prendre une photo', icon: 'icon-photo', choiceName: 'OPEN_CAMERA' },
            { text: 'Choisir dans la galerie', icon: 'icon-files', choiceName: 'OPEN_PHOTO' },
          ],
        },
      })
      .afterDismissed()
      .subscribe((choice) => this.answer.set(choice ?? 'No choice'));
  }

  /**
   * `data` comes after the spread, so it replaces any `data` in the caller's config; the other
   * options pass through unchanged.
   */
  protected openSheet(config: BottomSheetConfig): void {
    this.sheets.open(KitSheetContentComponent, { ...config, data: 'Requests near you' });
  }
}
