import { inject, Injectable } from '@angular/core';
import { type SignInRecord, toAuthInfo } from '@core/store/auth/sign-in-record';
import type { AuthInfo } from '@models';
import { WINDOW } from '../window';
import { signInKey } from './sign-in-key';

const clockLeadKey = 'nuvik-clock-lead';

/** The sign-in record that all tabs share and that outlives them. Another tab may have put another citizen's there. */
@Injectable({ providedIn: 'root' })
export class SignInStorage {
  private readonly storage = inject(WINDOW).localStorage;
  /** Of the record that this tab goes by. */
  private own?: AuthInfo;

  /** Fails on a text that is no JSON. */
  read(): SignInRecord | undefined {
    const authInfo = JSON.parse(this.storage.getItem(signInKey) || 'null') as AuthInfo | null;
    return authInfo ? { authInfo, clockLead: Number(this.storage.getItem(clockLeadKey)) || 0 } : undefined;
  }

  /** A renewed sign-in replaces the earlier one only: never a newer one, nor the nothing that a sign-out left. */
  write({ authInfo, clockLead = 0 }: SignInRecord): void {
    const isRenewal = this.own?.sub === authInfo.sub && this.own.org === authInfo.org;
    this.own = authInfo;
    if (isRenewal && !this.holdsOwn('org')) return;
    const text = JSON.stringify(toAuthInfo(authInfo));
    // A tab may see the storage a little late: writing back what it read could undo another tab's refresh.
    if (text === this.storage.getItem(signInKey)) return;
    this.storage.setItem(clockLeadKey, String(clockLead));
    this.storage.setItem(signInKey, text);
  }

  /** Whether the record in the storage is of this tab's citizen; `org` asks for the same town too. */
  holdsOwn(member: 'sub' | 'org' = 'sub'): boolean {
    const stored = this.read()?.authInfo;
    return !!stored && stored.sub === this.own?.sub && stored[member] === this.own[member];
  }

  /** Signs this tab's citizen out; whoever has signed in elsewhere since stays. */
  clear(): void {
    const isOther = this.own && this.read() && !this.holdsOwn();
    this.own = undefined;
    if (isOther) return;
    this.storage.removeItem(signInKey);
    this.storage.removeItem(clockLeadKey);
  }
}
