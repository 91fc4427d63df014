import { Injectable } from '@angular/core';
import { from, type Observable } from 'rxjs';
import { type PluginConfiguration, requestPluginConfiguration } from './plugin-configuration';

/** Holds the plug-in configuration, which is read once, before the first screen. */
@Injectable({ providedIn: 'root' })
export class PluginConfigService {
  config: PluginConfiguration = {};

  loadConfig(): Observable<PluginConfiguration> {
    return from(requestPluginConfiguration());
  }
}
