import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { UserOrganisationsService } from './user-organisations.service';

@Injectable()
export class UserOrganisationsServiceImpl extends UserOrganisationsService {
  private readonly http = inject(HttpClient);

  getOrganisations(): Observable<unknown> {
    return this.http.get(gatewayUrl`/profile/organisation`);
  }
}
