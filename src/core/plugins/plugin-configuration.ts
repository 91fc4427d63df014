import { Capacitor } from '@capacitor/core';
import { environment } from '@environments';
import { ApplicationType } from '@models';

export interface PluginEntry {
  name: string;
  /** A path on the program's own host, or an address on a trusted plug-in host. */
  path: string;
  deps?: string[];
}

export type PluginConfiguration = Record<string, PluginEntry>;

let answer: Promise<PluginConfiguration> | undefined;

const request = async (): Promise<PluginConfiguration> => {
  const application = Capacitor.isNativePlatform() ? ApplicationType.mobile : ApplicationType.user;
  const headers = { 'x-ignore-auth': 'true', 'X-Application': application };
  const response = await fetch(environment.MOD_CONFIG_URL, { headers });
  if (!response.ok) throw new Error(`The plug-in configuration cannot be read: ${response.status}`);
  return response.json() as Promise<PluginConfiguration>;
};

/** Reads the plug-in configuration, once. The first screen waits for it, so it does not wait for the program. */
export const requestPluginConfiguration = (): Promise<PluginConfiguration> => (answer ??= request());
