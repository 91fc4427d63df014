/*
 * Reads the core config through the gateway and passes on its appUpdate part. An error in the
 * stream becomes undefined, so subscribers get a value and need no error handling.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { readCoreConfig } from '@core/services/gateway';
import type { AppUpdateConfig } from '@models';
import { catchError, map, type Observable, of } from 'rxjs';
import { AppUpdateService } from './app-update.service';

@Injectable()
export class AppUpdateServiceImpl extends AppUpdateService {
  private readonly http = inject(HttpClient);

  getAppUpdateConfig(): Observable<AppUpdateConfig | undefined> {
    return readCoreConfig(this.http).pipe(
      map(({ appUpdate }) => appUpdate),
      catchError(() => of(undefined)),
    );
  }
}
