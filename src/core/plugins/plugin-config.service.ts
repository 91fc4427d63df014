import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { takeEarly } from '@core/services/read-early';
import { environment } from '@environments';
import { from, type Observable } from 'rxjs';

export interface PluginEntry {
  name: string;
  /** A path on the program's own host, or an address on a trusted plug-in host. */
  path: string;
  deps?: string[];
}

type PluginConfiguration = Record<string, PluginEntry>;

/** Holds the plug-in configuration, which is read once, before the first screen. */
@Injectable({ providedIn: 'root' })
export class PluginConfigService {
  private readonly http = inject(HttpClient);

  config: PluginConfiguration = {};

  loadConfig(): Observable<PluginConfiguration> {
    const address = environment.MOD_CONFIG_URL;
    const early = takeEarly<PluginConfiguration>(address);
    return early
      ? from(early)
      : this.http.get<PluginConfiguration>(address, { headers: { 'x-ignore-auth': 'true' } });
  }
}
