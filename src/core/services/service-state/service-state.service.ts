import type { ServiceState } from '@models';
import type { Observable } from 'rxjs';

export abstract class ServiceStateService {
  abstract getServices(): Observable<ServiceState[]>;
  abstract getServiceCategories(): Observable<unknown[]>;
}
