import { inject, Injectable } from '@angular/core';
import { type SignInRecord, toAuthInfo } from '@core/store/auth/sign-in-record';
import type { AuthInfo } from '@models';
import { WINDOW } from '../window';
import { signInKey } from './sign-in-key';

const clockLeadKey = 'nuvik-clock-lead';

/** The sign-in record that all tabs share and that outlives them. */
@Injectable({ providedIn: 'root' })
export class SignInStorage {
  private readonly storage = inject(WINDOW).localStorage;

  /** Fails on a text that is no JSON. */
  read(): SignInRecord | undefined {
    const authInfo = JSON.parse(this.storage.getItem(signInKey) || 'null') as AuthInfo | null;
    return authInfo ? { authInfo, clockLead: Number(this.storage.getItem(clockLeadKey)) || 0 } : undefined;
  }

  write({ authInfo, clockLead = 0 }: SignInRecord): void {
    const text = JSON.stringify(toAuthInfo(authInfo));
    // A tab may see the storage a little late: writing back what it read could undo another tab's refresh.
    if (text === this.storage.getItem(signInKey)) return;
    this.storage.setItem(clockLeadKey, String(clockLead));
    this.storage.setItem(signInKey, text);
  }

  clear(): void {
    this.storage.removeItem(signInKey);
    this.storage.removeItem(clockLeadKey);
  }
}
