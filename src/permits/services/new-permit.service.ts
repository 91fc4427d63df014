import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { environment } from '@environments';
import { map, type Observable } from 'rxjs';
import { type NewPermitOffer, university } from '../permit-records';
import { readOffer } from '../permit-rules';

const townCodes: Record<string, string | undefined> = {
  [university]: 'QORA',
  Tessaloup: 'TESSALOUP',
  Orlac: 'ORLAC',
};

/** The permits for sale. */
@Injectable({ providedIn: 'root' })
export class NewPermitService {
  private readonly http = inject(HttpClient);

  organisation = '';
  nuvikID = '';

  getNuvikID(): string {
    return this.nuvikID;
  }

  getNewPermits(): Observable<NewPermitOffer[]> {
    const catalogue = this.organisation === university ? environment.PERMIT_URL_QORA : environment.PERMIT_URL;
    const user = encodeURIComponent(this.nuvikID);
    return this.http
      .get<Record<string, NewPermitOffer>>(
        `${catalogue}${user}&permitTown=${townCodes[this.organisation] ?? ''}`,
      )
      .pipe(map((offers) => Object.values(offers).map(readOffer)));
  }
}
