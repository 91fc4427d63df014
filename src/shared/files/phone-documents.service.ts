import { inject, Injectable } from '@angular/core';
import { FileOpener } from '@capacitor-community/file-opener';
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { MessageService } from '@core/services/message/message.service';
import { TranslateService } from '@ngx-translate/core';

export interface PhoneDocument {
  name: string;
  /** A text, or the bytes in Base64 or as a data address. */
  data: string;
  isText?: boolean;
  contentType: string;
}

/** Keeps files among the phone's documents, and tells the citizen how that went. */
@Injectable({ providedIn: 'root' })
export class PhoneDocumentsService {
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /** Asks for the permission where the phone wants one; a refusal has been explained when this is false. */
  async mayWrite(): Promise<boolean> {
    try {
      const { publicStorage } = await Filesystem.requestPermissions();
      if (publicStorage !== 'denied') return true;
      this.messages.error(this.translate.instant('common.errors.permission-denied'));
    } catch (error) {
      console.error(error);
      this.messages.error(this.translate.instant('common.errors.permission-error'));
    }
    return false;
  }

  /** Opens the file in the phone's own program for its kind once it is written. */
  async saveAndOpen({ name, data, isText, contentType }: PhoneDocument): Promise<void> {
    try {
      const { uri } = await Filesystem.writeFile({
        // A name must not lead into another folder.
        path: name.replace(/[\\/:*?"<>|]/g, '-'),
        data,
        directory: Directory.Documents,
        recursive: true,
        ...(isText && { encoding: Encoding.UTF8 }),
      });
      this.messages.success();
      await FileOpener.open({ filePath: uri, contentType });
    } catch (error) {
      console.error(error);
      this.messages.error(this.translate.instant('common.errors.download-error'));
    }
  }
}
