import { readEarly } from '@core/services/read-early';
import { environment } from '@environments';

export interface PluginEntry {
  name: string;
  /** A path on the program's own host, or an address on a trusted plug-in host. */
  path: string;
  deps?: string[];
}

export type PluginConfiguration = Record<string, PluginEntry>;

let answer: Promise<PluginConfiguration> | undefined;

/** Reads the plug-in configuration, once. The first screen waits for it, so it does not wait for the program. */
export const requestPluginConfiguration = (): Promise<PluginConfiguration> =>
  (answer ??= readEarly(environment.MOD_CONFIG_URL));
