/*
 * Shows one request in a dialog and lets the citizen open its files. What is displayed is derived
 * once from the injected data, when the component is made; only the unfolding of the history
 * changes later. The addresses in the request's files are split into pictures and known documents,
 * while attachments are kept apart. Opening either goes through one method, which checks the
 * address and then downloads through a link in a browser or saves the file on the phone in the
 * native app.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { Capacitor } from '@capacitor/core';
import { MessageService } from '@core/services/message/message.service';
import { isWebAddress } from '@core/services/web-address';
import type { CitizenRequest, CitizenRequestAttachment } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { CarouselComponent, type CarouselOptions } from '@shared/carousel/carousel.component';
import { PhoneDocumentsService } from '@shared/files/phone-documents.service';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { documentPictures } from '../request-files';
import { getFormattedAddress, getSlaInDays } from '../request-rules';
import { StateIndicatorComponent } from '../state-indicator/state-indicator.component';
import * as documents from './request-documents';

export interface RequestInfoDialogData {
  request: CitizenRequest;
}

/**
 * Wraps the reader's callbacks in a promise, so that a failed read reaches the catch of the
 * caller.
 */
const readAsDataUrl = (content: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    // The cast holds because readAsDataURL yields a string, which starts with "data:" and the
    // content's type.
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    // Reading starts only after both handlers are set.
    reader.readAsDataURL(content);
  });

@Component({
  selector: 'app-request-info-dialog',
  imports: [
    CarouselComponent,
    DatePipe,
    FallbackImgDirective,
    MatDialogTitle,
    StateIndicatorComponent,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './request-info-dialog.component.html',
  styleUrl: './request-info-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestInfoDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly messages = inject(MessageService);
  private readonly phoneDocuments = inject(PhoneDocumentsService);
  private readonly translate = inject(TranslateService);

  protected readonly request = inject<RequestInfoDialogData>(MAT_DIALOG_DATA).request;
  /** Some organisations' back ends send something else than a list. */
  private readonly files = Array.isArray(this.request.files) ? this.request.files : [];
  protected readonly pictures = this.files.filter(documents.isPicture);
  /**
   * Within the class, "documents" alone is the imported module and "this.documents" is this list.
   * An address of no known kind, such as one ending in "notes.txt", yields an empty array and so
   * drops out; unless it is a picture, it is in neither list.
   */
  protected readonly documents = this.files.flatMap((url) => {
    const kind = documents.documentKindOf(url);
    const picture = kind && documentPictures[kind];
    return picture ? [{ url, picture, name: documents.getFilenameFromUrl(url) }] : [];
  });
  protected readonly attachments = this.request.attachments ?? [];
  /**
   * Shows the last entry first. The copy matters because reverse() works in place and would turn
   * round the history of the request that the opener still holds.
   */
  protected readonly history = [...(this.request.history ?? [])].reverse();
  protected readonly address = getFormattedAddress(this.request);
  protected readonly slaInDays = getSlaInDays(this.request.category, this.request.subCategory);
  protected readonly isHistoryExpanded = signal(false);
  protected readonly getAttachmentIcon = documents.getAttachmentIcon;
  protected readonly getAttachmentClass = documents.getAttachmentClass;
  protected readonly carouselOptions: CarouselOptions = {
    showArrowControl: false,
    setAutoSlideDynamically: true,
  };

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  protected toggleHistory(): void {
    this.isHistoryExpanded.update((isExpanded) => !isExpanded);
  }

  protected viewAttachment(document: string | CitizenRequestAttachment): void {
    // The parameter hides the browser's global document in this method, which is why the link is
    // created in a method of its own.
    const url = typeof document === 'string' ? document : document.url;
    // Anything that is not a web address is ignored before a link or a fetch can use it.
    if (!isWebAddress(url)) return;
    if (Capacitor.isNativePlatform()) void this.saveOnPhone(url);
    else this.downloadFile(url);
  }

  private downloadFile(url: string): void {
    const link = document.createElement('a');
    link.href = url;
    // Browsers heed this name only for files of the same origin; for others the link just opens,
    // and the target keeps the app's own tab in place.
    link.download = documents.getFilenameFromUrl(url);
    link.target = '_blank';
    link.rel = 'noopener';
    link.click();
  }

  private async saveOnPhone(url: string): Promise<void> {
    // Leave to write is asked first, so nothing is fetched when it is refused.
    if (!(await this.phoneDocuments.mayWrite())) return;
    const name = documents.getFilenameFromUrl(url);
    try {
      const answer = await fetch(url);
      // fetch() rejects on network failures but not on statuses such as 404. Without this check,
      // the host's error page would be saved as the file.
      if (!answer.ok) throw new Error(`The file's host answered ${answer.status}`);
      const data = await readAsDataUrl(await answer.blob());
      // The type is derived from the name, not from the host's answer: "report.pdf" gives
      // "application/pdf" whatever the header says.
      await this.phoneDocuments.saveAndOpen({ name, data, contentType: documents.getFileMimeType(name) });
    } catch (error) {
      // A failed fetch, read or save all end here: the cause goes to the console, and the citizen
      // sees one general message.
      console.error('Error saving file:', error);
      this.messages.error(this.translate.instant('request-info-dialog.download-error'));
    }
  }
}
