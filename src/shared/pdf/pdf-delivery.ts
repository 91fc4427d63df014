import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { TranslateService } from '@ngx-translate/core';
import { PhoneDocumentsService } from '../files/phone-documents.service';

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
  private readonly documents = inject(PhoneDocumentsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);

  /** Settles when all is over, and never fails. */
  async deliver(write: () => Promise<Pdf>, fileName: string): Promise<void> {
    const session = this.sessions.hold();
    const isBrowser = Capacitor.getPlatform() === 'web';
    // Browsers allow a new window only within the click itself, and the PDF takes a moment.
    const target = isBrowser ? this.window.open('', '_blank') : null;
    try {
      if (!isBrowser && !(await this.documents.mayWrite())) return;
      const { url, output } = await write();
      // The document is the citizen's own.
      if (!session.isCitizenHere()) return target?.close();
      if (!isBrowser) return await this.documents.save({ name: fileName.replaceAll(':', ''), data: output });
      if (!target) throw new Error('The browser blocked the new window');
      target.location.href = url;
    } catch (error) {
      target?.close();
      console.error(error);
      if (session.isCitizenHere())
        this.messages.error(this.translate.instant('common.errors.download-error'));
    }
  }
}
