import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { environment } from '@environments';
import type { Observable } from 'rxjs';

export interface PluginEntry {
  name: string;
  /** A path on the program's own host, or an address on a trusted plug-in host. */
  path: string;
  deps?: string[];
}

export type PluginConfiguration = Record<string, PluginEntry>;

/** Holds the plug-in configuration, which is read once, before the first screen. */
@Injectable({ providedIn: 'root' })
export class PluginConfigService {
  private readonly http = inject(HttpClient);

  config: PluginConfiguration = {};

  loadConfig(): Observable<PluginConfiguration> {
    return this.http.get<PluginConfiguration>(environment.MOD_CONFIG_URL, {
      headers: { 'x-ignore-auth': 'true' },
    });
  }
}
