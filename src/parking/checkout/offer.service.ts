import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { map, type Observable, of, switchMap } from 'rxjs';
import { Edition, editionOf } from '../editions';
import { ParkingDialogsService } from '../parking-dialogs.service';
import type { ParkingPaymentInfo } from '../parking-messages';
import type { Durations, FreeNow } from '../vendor/vendor-records';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import {
  type DurationOption,
  freeFor,
  labelledDurations,
  listedDurations,
  offerOf,
  unitsOfDay,
  universityDurations,
} from './durations';

interface ZoneOffer {
  options: DurationOption[];
  /** For one unit. */
  payRate: number;
  /** When the parking begins, if not at once. */
  start?: number;
  /** All there is to choose for a resident who still has it. */
  isFreeDay?: true;
  /** Why nothing needs to be paid now. */
  freeNow?: string;
}

const isFreeNow = (answer: Durations | FreeNow): answer is FreeNow => answer['free'] === true;

/** What can be bought in a zone; each town sells in its own way. */
@Injectable({ providedIn: 'root' })
export class OfferService {
  private readonly permits = inject(VeskPermitsService);
  private readonly dialogs = inject(ParkingDialogsService);
  private readonly translate = inject(TranslateService);

  load(info: ParkingPaymentInfo, isResident: boolean): Observable<ZoneOffer> {
    const sold = { payRate: info.prix, start: info.endTime };
    return this.permits.checkSalesOfToday(info.zone).pipe(
      switchMap((count) => {
        if (freeFor(info, isResident, count, Date.now()) === 'day') {
          // The same text in both languages.
          return of<ZoneOffer>({
            ...sold,
            isFreeDay: true,
            options: [{ viewValue: 'Journee Gratuite', hourValue: String(unitsOfDay) }],
          });
        }
        const edition = editionOf(this.permits.organisationName);
        if (edition === Edition.Orlac) return this.daily(info, sold);
        return edition === Edition.Qora ? this.forPlate(info, sold) : this.forZone(info);
      }),
    );
  }

  private daily({ zone }: ParkingPaymentInfo, sold: Omit<ZoneOffer, 'options'>): Observable<ZoneOffer> {
    const start = sold.start ?? Date.now();
    return this.permits.getDailySchedule(this.translate.currentLang() ?? 'en', zone, start).pipe(
      map((answer) => {
        if (!isFreeNow(answer)) return { ...sold, options: labelledDurations(answer, start) };
        this.dialogs.tellParkingIsFree(answer.message);
        return { ...sold, options: [], freeNow: answer.notes };
      }),
    );
  }

  private forPlate(
    { zone, plaque }: ParkingPaymentInfo,
    sold: Omit<ZoneOffer, 'options'>,
  ): Observable<ZoneOffer> {
    return this.permits
      .getZoneInfoQora(zone.trim(), plaque)
      .pipe(map((durations) => ({ ...sold, options: universityDurations(durations) })));
  }

  private forZone(info: ParkingPaymentInfo): Observable<ZoneOffer> {
    const words = {
      hour: this.translate.instant('user-parking.hour'),
      hours: this.translate.instant('user-parking.hours'),
    };
    return this.permits.getZoneInfo(info.zone.trim()).pipe(
      map((answer) => {
        const { durations, ...offer } = offerOf(answer, info);
        return { ...offer, options: listedDurations(durations, words) };
      }),
    );
  }
}
