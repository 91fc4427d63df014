import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { gatewayUrl, platformWide } from '@core/services/gateway';
import type { IframeModulesConfiguration } from '@models';
import type { Observable } from 'rxjs';

@Injectable({ providedIn: 'root', useFactory: () => inject(IframeModulesConfigServiceImpl) })
export abstract class IframeModulesConfigService {
  abstract getConfiguration(): Observable<IframeModulesConfiguration>;
}

@Injectable({ providedIn: 'root' })
class IframeModulesConfigServiceImpl extends IframeModulesConfigService {
  private readonly http = inject(HttpClient);

  getConfiguration(): Observable<IframeModulesConfiguration> {
    return this.http.get<IframeModulesConfiguration>(gatewayUrl`/configurations/iframemodules`, {
      headers: platformWide,
    });
  }
}
