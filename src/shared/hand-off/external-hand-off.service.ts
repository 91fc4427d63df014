/*
 * Asks for a link to a connected platform and opens it, outside the app on a native device and in
 * a new window on the web. A link that passes the address check goes to `openLink`, with the
 * contact data as its query if a profile was given. A failure that names missing profile data
 * leads to the dialog for completing it, and every other one to a general message. Nothing is kept
 * between calls.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { isSecureAddress, openInBrowser } from '@core/services/web-address';
import { AuthService } from '@core/services/auth/auth.service';
import { Sessions } from '@core/services/auth/session';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { WINDOW } from '@core/services/window';
import type { UserProfile } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { streetOf } from '@shared/forms/format-address';
import { take } from 'rxjs';

/** Sends the citizen, signed in, to a platform that the organisation has connected. */
@Injectable({ providedIn: 'root' })
export class ExternalHandOffService {
  private readonly authService = inject(AuthService);
  private readonly sessions = inject(Sessions);
  private readonly dialogs = inject(DialogsService);
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);

  /** With a profile, the platform gets the citizen's contact data along. */
  authenticate(provider: string, profile?: UserProfile): void {
    this.authService
      .loginToExternalProvider(provider)
      .pipe(take(1), this.sessions.hold().untilEnded())
      .subscribe({
        next: (link) => {
          // The check comes before the contact data is added, so a refused link never carries it.
          if (isSecureAddress(link)) this.openLink(profile ? `${link}?${contactQuery(profile)}` : link);
          else this.showError();
        },
        error: (failure: unknown) => {
          if (lacksProfileData(failure)) this.askForProfileData();
          else this.showError();
        },
      });
  }

  openLink(url: string): void {
    if (Capacitor.isNativePlatform()) {
      void openInBrowser(url);
      return;
    }
    setTimeout(() => {
      const opened = this.window.open(url, '_blank');
      // Takes from the new page its handle on this window. Asking for `noopener` in the call would
      // not do: `open` then returns null even when it succeeds, and the branch below would leave
      // this page too.
      if (opened) opened.opener = null;
      // Browsers refuse a window that no click asked for, as when the address was opened directly.
      else this.window.location.assign(url);
    }, 100);
  }

  private askForProfileData(): void {
    // The dynamic import keeps the dialog's code out of what loads with this service.
    openLazyDialog(
      this.injector,
      () =>
        import('@shared/dialogs/complete-profile-dialog/complete-profile-dialog.component').then(
          (m) => m.CompleteProfileDialogComponent,
        ),
      { panelClass: ['complete-profile-dialog', 'dialog-fills-phone'], autoFocus: false },
    ).subscribe();
  }

  private showError(): void {
    this.dialogs
      .inform({
        title: this.translate.instant('common.errors.somethingWentWrong'),
        body: this.translate.instant('common.errors.default'),
        errorSeverity: DialogSeverity.Error,
      })
      .subscribe();
  }
}

/**
 * Counts only a 400 answer whose body has a filled `requiredInfo` list. The body may be null or
 * plain text, hence the careful reading; an empty list gives false and so the general message.
 */
const lacksProfileData = (failure: unknown): boolean => {
  if (!(failure instanceof HttpErrorResponse) || failure.status !== 400) return false;
  const requiredInfo: unknown = failure.error?.requiredInfo;
  return Array.isArray(requiredInfo) && requiredInfo.length > 0;
};

/**
 * Uses the first address only; for an empty list `home` becomes {} and its parts empty text. With
 * number "12", street "Main St", city "Laval", province "QC" and code "H7A 0A1" the address reads
 * "12 Main St, Laval, QC H7A 0A1".
 */
const contactQuery = ({ firstName, lastName, email, phone, addresses: [home = {}] }: UserProfile): string => {
  const { unit, number = '', city = '', province = '', postCode = '' } = home;
  const values = {
    firstName,
    lastName,
    email,
    unitNumber: unit,
    address: `${number} ${streetOf(home) ?? ''}, ${city}, ${province} ${postCode}`,
    phoneNumber: phone,
  };
  // Encoding keeps a value from ending early: "a&b" becomes "a%26b". A missing value keeps its
  // name with nothing after it, as in "unitNumber=", where it would otherwise read "undefined".
  return Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`)
    .join('&');
};
