import { inject, Injectable } from '@angular/core';
import type { SignInRecord } from '@core/store/auth/sign-in-record';
import type { AuthInfo } from '@models';
import { WINDOW } from '../window';
import { clockLeadKey, signInKey, storeSignIn } from './sign-in-key';

/**
 * The sign-in record that all tabs share and that outlives them. Whoever signed in last has it, in whatever tab;
 * the others keep their citizen until they load anew.
 */
@Injectable({ providedIn: 'root' })
export class SignInStorage {
  private readonly storage = inject(WINDOW).localStorage;
  /** The citizen whom this tab goes by. */
  private citizen?: string;

  /** Fails on a text that is no JSON. */
  read(): SignInRecord | undefined {
    const authInfo = JSON.parse(this.storage.getItem(signInKey) || 'null') as AuthInfo | null;
    return authInfo ? { authInfo, clockLead: Number(this.storage.getItem(clockLeadKey)) || 0 } : undefined;
  }

  /** The record, if it is still the citizen's for that town. */
  readFor({ sub, org }: Partial<AuthInfo>): SignInRecord | undefined {
    const record = this.read();
    return record?.authInfo.sub === sub && record?.authInfo.org === org ? record : undefined;
  }

  write(record: SignInRecord): void {
    this.citizen = record.authInfo.sub;
    storeSignIn(this.storage, record);
  }

  /** Replaces the record that was renewed only: never a newer sign-in, nor the nothing that a sign-out left. */
  renew(record: SignInRecord): void {
    if (this.readFor(record.authInfo)) this.write(record);
  }

  /** Whether this tab's citizen is the one who signed in last. */
  isOwn(): boolean {
    return !!this.citizen && this.read()?.authInfo.sub === this.citizen;
  }

  /** Signs this tab's citizen out; whoever has signed in elsewhere since stays. */
  clear(): void {
    const isOwn = this.isOwn();
    this.citizen = undefined;
    if (!isOwn) return;
    this.storage.removeItem(signInKey);
    this.storage.removeItem(clockLeadKey);
  }
}
