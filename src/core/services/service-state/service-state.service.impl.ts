import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { ServiceState } from '@models';
import { type Observable, of } from 'rxjs';
import { cityProvider, gatewayUrl } from '../gateway';
import { ServiceStateService } from './service-state.service';

@Injectable()
export class ServiceStateServiceImpl extends ServiceStateService {
  private readonly http = inject(HttpClient);

  getServices(): Observable<ServiceState[]> {
    return this.http.get<ServiceState[]>(gatewayUrl`/service-state/service`, { headers: cityProvider });
  }

  getServiceCategories(): Observable<unknown[]> {
    return of([]);
  }
}
