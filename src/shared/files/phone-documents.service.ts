import { inject, Injectable } from '@angular/core';
import { FileOpener } from '@capacitor-community/file-opener';
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { MessageService } from '@core/services/message/message.service';
import { TranslateService } from '@ngx-translate/core';

interface PhoneDocument {
  name: string;
  /** A text, or the bytes in Base64 or as a data address. */
  data: string;
  isText?: boolean;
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
      this.explain('common.errors.permission-error', error);
    }
    return false;
  }

  async save(document: PhoneDocument): Promise<void> {
    try {
      await this.write(document);
    } catch (error) {
      this.explain('common.errors.download-error', error);
    }
  }

  /** Opens the file in the phone's own program for its kind once it is written. */
  async saveAndOpen({ contentType, ...document }: PhoneDocument & { contentType: string }): Promise<void> {
    try {
      await FileOpener.open({ filePath: await this.write(document), contentType });
    } catch (error) {
      this.explain('common.errors.download-error', error);
    }
  }

  private async write({ name, data, isText }: PhoneDocument): Promise<string> {
    const { uri } = await Filesystem.writeFile({
      // A name must not lead into another folder.
      path: name.replace(/[\\/:*?"<>|]/g, '-'),
      data,
      directory: Directory.Documents,
      recursive: true,
      ...(isText && { encoding: Encoding.UTF8 }),
    });
    this.messages.success();
    return uri;
  }

  private explain(text: string, error: unknown): void {
    console.error(error);
    this.messages.error(this.translate.instant(text));
  }
}
