/*
 * Puts together the texts of the street parking dialogs and passes them to the shared dialog
 * service, which shows them. Questions are returned as observables, and nothing is subscribed here
 * on the caller's behalf. Two of the notices subscribe by themselves, so calling them is enough.
 * The service keeps no state of its own.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { DialogsService, type Question } from '@shared/dialogs/dialogs.service';
import type { Observable } from 'rxjs';

/** What street parking asks and tells. Words without a key are French, or English, in both languages. */
@Injectable({ providedIn: 'root' })
export class ParkingDialogsService {
  private readonly dialogs = inject(DialogsService);
  private readonly translate = inject(TranslateService);

  confirmBooking(): Observable<boolean> {
    return this.dialogs.confirm(this.question('confirmUsePrepaid', 'usePrepaidLongDesc', 'confirmer'));
  }

  /** Completes without a value when the citizen keeps the parking. */
  confirmRelease<Outcome>(release: () => Observable<Outcome>): Observable<Outcome> {
    // `release` is handed on as a function rather than a started request, so that the work can
    // wait for the citizen's answer.
    return this.dialogs.confirmAndDo(this.question('freeUpParking', 'freeUpLongDesc', 'freeUp'), release);
  }

  tellPlansAreOver(): void {
    const title = this.translate.instant('user-parking.desactivatedTitle');
    const body = this.translate.instant('user-parking.desactivatedDesc');
    this.dialogs.inform({ title, body, hideIcon: true }).subscribe();
  }

  tellParkingIsFree(message: string): void {
    this.dialogs.inform({ title: 'Stationnement gratuit!', body: message, close: 'Merci' }).subscribe();
  }

  tellNoSuchSpace(): Observable<void> {
    return this.dialogs.inform({
      title: 'Erreur',
      body: "Cette place de stationnement n'existe pas",
      errorSeverity: DialogSeverity.Error,
      close: 'OK',
    });
  }

  private question(title: string, body: string, confirm: string): Question {
    // Looked up at each call, so the words follow the language in use at that moment: 'freeUp' is
    // read from user-parking.freeUp.
    const text = (key: string): string => this.translate.instant(`user-parking.${key}`);
    return { title: text(title), body: text(body), confirm: text(confirm), isIrrevocable: true };
  }
}
