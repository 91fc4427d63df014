import { Capacitor } from '@capacitor/core';
import { ApplicationType } from '@models';

/** Reads a public file while the program, and with it the HTTP client, is still on its way. */
export const readEarly = async <Content>(address: string): Promise<Content> => {
  const application = Capacitor.isNativePlatform() ? ApplicationType.mobile : ApplicationType.user;
  const headers = { 'x-ignore-auth': 'true', 'X-Application': application };
  const response = await fetch(address, { headers });
  if (!response.ok) throw new Error(`${address}: ${response.status}`);
  return response.json() as Promise<Content>;
};
