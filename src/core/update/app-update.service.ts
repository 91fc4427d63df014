import type { AppUpdateConfig } from '@models';
import type { Observable } from 'rxjs';

export abstract class AppUpdateService {
  /** The versions that phones should have; nothing when they cannot be read. */
  abstract getAppUpdateConfig(): Observable<AppUpdateConfig | undefined>;
}
