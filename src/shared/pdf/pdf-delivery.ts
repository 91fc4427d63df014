import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { TranslateService } from '@ngx-translate/core';

export interface Pdf {
  /** An object URL, which lives as long as the page. */
  url: string;
  /** The same document as a data URI. */
  output: string;
}

/**
 * Hands a document to the citizen: browsers open it in a new tab, phones keep it among their documents. Call it
 * within the click that asks for the document.
 */
@Injectable({ providedIn: 'root' })
export class PdfDelivery {
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);

  /** Settles when all is over, and never fails: `texts` is where the words for what went wrong stand. */
  async deliver(write: () => Promise<Pdf>, fileName: string, texts: string): Promise<void> {
    if (Capacitor.getPlatform() !== 'web') return this.save(write, fileName.replaceAll(':', ''), texts);
    // Browsers allow a new window only within the click itself, and the PDF takes a moment.
    const target = this.window.open('', '_blank');
    try {
      const { url } = await write();
      if (!target) throw new Error('The browser blocked the new window');
      target.location.href = url;
    } catch (error) {
      target?.close();
      this.reportFailure(`${texts}.download-error`, error);
    }
  }

  private async save(write: () => Promise<Pdf>, path: string, texts: string): Promise<void> {
    try {
      const [{ output }, { Directory, Filesystem }] = await Promise.all([
        write(),
        import('@capacitor/filesystem'),
      ]);
      if (!(await this.mayWrite(texts))) return;
      await Filesystem.writeFile({ path, directory: Directory.Documents, data: output });
      this.messages.success();
    } catch (error) {
      this.reportFailure(`${texts}.download-error`, error);
    }
  }

  private async mayWrite(texts: string): Promise<boolean> {
    try {
      const { Filesystem } = await import('@capacitor/filesystem');
      const { publicStorage } = await Filesystem.requestPermissions();
      if (publicStorage !== 'denied') return true;
      this.messages.error(this.translate.instant(`${texts}.permission-denied`));
    } catch (error) {
      this.reportFailure(`${texts}.permission-error`, error);
    }
    return false;
  }

  private reportFailure(text: string, error: unknown): void {
    console.error(error);
    this.messages.error(this.translate.instant(text));
  }
}
