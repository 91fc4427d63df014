import { Capacitor } from '@capacitor/core';
import { ApplicationType } from '@models';

export const getApplicationType = (): ApplicationType =>
  Capacitor.isNativePlatform() ? ApplicationType.mobile : ApplicationType.user;

const answers = new Map<string, Promise<unknown>>();

const read = async (address: string): Promise<unknown> => {
  const headers = { 'x-ignore-auth': 'true', 'X-Application': getApplicationType() };
  const response = await fetch(address, { headers });
  if (!response.ok) throw new Error(`${address}: ${response.status}`);
  return response.json();
};

/** Asks for a public file while the program, and with it the HTTP client, is still on its way. */
export const readEarly = (address: string): void => {
  const answer = read(address);
  // Whoever takes it hears of a failure.
  answer.catch(() => undefined);
  answers.set(address, answer);
};

/** What `readEarly` asked for, once: who reads the file again wants it anew. */
export const takeEarly = <Content>(address: string): Promise<Content> | undefined => {
  const answer = answers.get(address) as Promise<Content> | undefined;
  answers.delete(address);
  return answer;
};
