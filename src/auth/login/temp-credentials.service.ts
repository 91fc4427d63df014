import { Injectable } from '@angular/core';

/** What was typed on the login page, on its way to the organisation step. */
interface TempCredentials {
  username: string;
  /** The password, enciphered with `key`. */
  password: string;
  /** Made anew for each record: 32 bytes in hexadecimal. */
  key: string;
}

/** Holds one record in memory: it never reaches the address, browser storage or the store. */
@Injectable({ providedIn: 'root' })
export class TempCredentialsService {
  private credentials?: TempCredentials;

  save(credentials: TempCredentials): void {
    this.credentials = credentials;
  }

  take(): TempCredentials | undefined {
    const { credentials } = this;
    this.credentials = undefined;
    return credentials;
  }
}

const toHex = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

const fromHex = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(text.match(/../g) ?? [], (byte) => parseInt(byte, 16));

/** A key serves for one message only, so the counter may start at zero. */
const cipher = { name: 'AES-GCM', iv: new Uint8Array(12) };

const importKey = (key: string, use: 'encrypt' | 'decrypt') =>
  crypto.subtle.importKey('raw', fromHex(key), cipher.name, false, [use]);

export const encipher = async (username: string, password: string): Promise<TempCredentials> => {
  const key = toHex(crypto.getRandomValues(new Uint8Array(32)));
  const text = new TextEncoder().encode(password);
  const bytes = await crypto.subtle.encrypt(cipher, await importKey(key, 'encrypt'), text);
  return { username, password: toHex(new Uint8Array(bytes)), key };
};

export const decipher = async ({ password, key }: TempCredentials): Promise<string> => {
  const bytes = await crypto.subtle.decrypt(cipher, await importKey(key, 'decrypt'), fromHex(password));
  return new TextDecoder().decode(bytes);
};
