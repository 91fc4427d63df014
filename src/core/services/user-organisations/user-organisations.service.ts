import type { Observable } from 'rxjs';

export abstract class UserOrganisationsService {
  abstract getOrganisations(): Observable<unknown>;
}
