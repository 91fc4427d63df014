/*
 * Fetches the address of a collection file, checks it and shows the file as the platform allows:
 * in a tab or as a download in browsers, through openInBrowser or as a saved file in the phone
 * app. Both public methods go through open, which logs a failure, tells the citizen if still
 * there, and returns false instead of throwing.
 */
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Sessions } from '@core/services/auth/session';
import { isSecureAddress, openInBrowser } from '@core/services/web-address';
import { CollectionsService } from '@core/services/collections/collections.service';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { TranslateService } from '@ngx-translate/core';
import { PhoneDocumentsService } from '@shared/files/phone-documents.service';
import { firstValueFrom, type Observable } from 'rxjs';

/** Opens the year's collections as a document, or in the citizen's own calendar. */
@Injectable({ providedIn: 'root' })
export class CollectionFilesService {
  private readonly collections = inject(CollectionsService);
  private readonly documents = inject(PhoneDocumentsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);

  async openPdf(year: number, area: string, logo: string): Promise<void> {
    const isPhoneApp = Capacitor.isNativePlatform();
    // Browsers grant a window to the click itself, not to the answer that comes later.
    const tab = isPhoneApp ? null : this.window.open('', '_blank');
    // Cuts the new tab's way back to this page before an address is loaded in it.
    if (tab) tab.opener = null;
    // Where the browser refused the tab, this page itself goes to the file.
    const isOpen = await this.open(this.collections.getCollectionsPDF(year, area, logo), (url) =>
      isPhoneApp ? openInBrowser(url) : (tab ?? this.window).location.assign(url),
    );
    // Without a file the tab would stay behind, empty.
    if (!isOpen) tab?.close();
  }

  async openCalendar(year: number, area: string): Promise<void> {
    await this.open(this.collections.getCollectionsICS(year, area), async (url) => {
      // Browsers download such a file and keep the page; a window of its own would stay behind, empty.
      if (!Capacitor.isNativePlatform()) this.window.location.assign(url);
      else if (await opensNoCalendars()) await this.saveCalendar(url);
      else await openInBrowser(url);
    });
  }

  private async open(
    file: Observable<string>,
    show: (url: string) => Promise<void> | void,
  ): Promise<boolean> {
    // Held before the wait, because a failure may come after the citizen has gone, and then no
    // message is shown.
    const session = this.sessions.hold();
    try {
      const url = await firstValueFrom(file);
      if (!isSecureAddress(url)) throw new Error(`No address of a file: ${url}`);
      // Awaited so that a failure in showing, say in saveCalendar, ends in the same catch.
      await show(url);
      return true;
    } catch (error) {
      console.error(error);
      if (session.isCitizenHere())
        this.messages.error(this.translate.instant('common.errors.download-error'));
      return false;
    }
  }

  private async saveCalendar(url: string): Promise<void> {
    // Returns without an error, so open counts this as done and shows no message.
    if (!(await this.documents.mayWrite())) return;
    // The name is what follows ics-files/ in the address, and is undefined where that part is
    // missing.
    const [, name] = url.split('ics-files/');
    const answer = await fetch(url);
    if (!name || !answer.ok) throw new Error(`No calendar file: ${url}`);
    await this.documents.saveAndOpen({
      name,
      data: await answer.text(),
      isText: true,
      contentType: 'text/calendar',
    });
  }
}

/** The browsers of Android before version 14 do not hand calendar files on. */
const opensNoCalendars = async (): Promise<boolean> => {
  try {
    const { Device } = await import('@capacitor/device');
    const { operatingSystem, osVersion } = await Device.getInfo();
    // 13.1 is below 14; an unreadable version gives NaN, for which the comparison is false.
    return operatingSystem === 'android' && parseFloat(osVersion) < 14;
  } catch {
    // When the version cannot be found out, openInBrowser is tried.
    return false;
  }
};
