import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl } from '@core/services/gateway';
import type { OrganisationResource } from '@models';
import type { Observable } from 'rxjs';

@Injectable({ providedIn: 'root', useFactory: () => inject(ResourceServiceImpl) })
export abstract class ResourceService {
  abstract getResources(): Observable<OrganisationResource[]>;
}

@Injectable({ providedIn: 'root' })
class ResourceServiceImpl extends ResourceService {
  private readonly http = inject(HttpClient);

  getResources(): Observable<OrganisationResource[]> {
    return this.http.get<OrganisationResource[]>(gatewayUrl`/organisations/resources`);
  }
}
