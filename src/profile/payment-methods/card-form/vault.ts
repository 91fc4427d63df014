/*
 * Types the part of the vault's global object that the card form uses, and fetches the script that
 * creates it. Callers of load share one promise, which resolves to that object. Attaching handlers
 * and calling init remain the caller's task.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import { privateSettings } from '@environments';

export type HostedField = 'number' | 'cvv';

/** The payment vault's global object; it puts the fields that it hosts into elements of the page. */
export interface Vault {
  init(environmentKey: string, elements: { numberEl: string; cvvEl: string }): void;
  on(event: 'ready', handler: () => void): void;
  on(event: 'fieldEvent', handler: (field: HostedField, type: string) => void): void;
  on(event: 'validation', handler: (answer: { validNumber: boolean; validCvv: boolean }) => void): void;
  on(event: 'paymentMethod', handler: (token: string, method: { card_type: string }) => void): void;
  on(event: 'errors', handler: (errors: { key: string; message?: string }[]) => void): void;
  removeHandlers(): void;
  setFieldType(field: HostedField, type: string): void;
  setNumberFormat(format: string): void;
  setStyle(field: HostedField, style: string): void;
  setPlaceholder(field: HostedField, text: string): void;
  validate(): void;
  tokenizeCreditCard(details: Record<string, string>): void;
}

declare global {
  interface Window {
    /**
     * Optional, because the object is missing until the script has run.
     */
    Spreedly?: Vault;
  }
}

/** Loads the vault's script when a card form first needs it. */
@Injectable({ providedIn: 'root' })
export class VaultLoader {
  private readonly document = inject(DOCUMENT);
  private loading?: Promise<Vault>;

  load(): Promise<Vault> {
    // Calls made during or after a successful load get the same promise, so the script is added
    // once. A failure clears the field, which lets the next call try again, and is thrown on so
    // that the present callers learn of it.
    this.loading ??= this.addScript().catch((failure: unknown) => {
      this.loading = undefined;
      throw failure;
    });
    return this.loading;
  }

  private addScript(): Promise<Vault> {
    return new Promise((resolve, reject) => {
      const script = this.document.createElement('script');
      // The failed element is taken out of the page, so that repeated attempts do not pile up
      // script tags.
      const fail = () => {
        script.remove();
        reject(new Error('The payment vault did not load'));
      };
      script.src = privateSettings.SPREEDLY_SCRIPT_URL;
      // A script that arrives without defining the global object counts as a failure as well.
      script.onload = () => {
        const vault = this.document.defaultView?.Spreedly;
        if (vault) resolve(vault);
        else fail();
      };
      script.onerror = fail;
      this.document.head.append(script);
    });
  }
}
