import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl } from '@core/services/gateway';
import type { Observable } from 'rxjs';

@Injectable({ providedIn: 'root', useFactory: () => inject(PreferencesServiceImpl) })
export abstract class PreferencesService {
  abstract getOrganisations(): Observable<unknown>;
}

@Injectable({ providedIn: 'root' })
class PreferencesServiceImpl extends PreferencesService {
  private readonly http = inject(HttpClient);

  getOrganisations(): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/organisation`);
  }
}
