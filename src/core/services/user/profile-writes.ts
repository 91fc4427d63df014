import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { ProfileAnswer } from '@models';
import { BehaviorSubject, defer, finalize, first, type Observable, of, retry, switchMap } from 'rxjs';
import { type Session, Sessions } from '../auth/session';
import { gatewayUrl } from '../gateway';

/**
 * Keeps reads and writes of the profile from undoing each other. Every call that changes the profile on the gateway
 * goes through `track`, or through `amend`.
 */
@Injectable({ providedIn: 'root' })
export class ProfileWrites {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly underWay$ = new BehaviorSubject<readonly { session: Session }[]>([]);
  private begun = 0;

  track<Answer>(write: Observable<Answer>): Observable<Answer> {
    return defer(() => {
      this.begun++;
      const own = { session: this.sessions.hold() };
      this.underWay$.next([...this.underWay$.value, own]);
      return write.pipe(
        finalize(() => this.underWay$.next(this.underWay$.value.filter((other) => other !== own))),
      );
    });
  }

  /**
   * For what the gateway takes as a whole only, such as a list: another tab or device may have changed it since it
   * was loaded here. Reads the profile as it is now, for the citizen's change to be applied to it.
   */
  amend<Answer>(write: (current: ProfileAnswer) => Observable<Answer>): Observable<Answer> {
    return this.track(
      defer(() => {
        const session = this.sessions.hold();
        return this.getCurrent().pipe(switchMap((current) => session.send(write(current))));
      }),
    );
  }

  /** Reads while no write of this citizen is under way, and again when one has begun before the answer came. */
  read(): Observable<ProfileAnswer> {
    return this.underWay$.pipe(
      first((writes) => !writes.some(({ session }) => session.isCitizenHere())),
      switchMap(() => {
        const { begun } = this;
        return this.getCurrent().pipe(
          retry(1),
          switchMap((answer) => (begun === this.begun ? of(answer) : this.read())),
        );
      }),
    );
  }

  private getCurrent(): Observable<ProfileAnswer> {
    return this.http.get<ProfileAnswer>(gatewayUrl`/profile`);
  }
}

/** Does to the current list what was done to the known one. */
export const amendList = (
  current: readonly string[] = [],
  known: readonly string[],
  wanted: readonly string[],
): string[] => [
  ...current.filter((entry) => wanted.includes(entry) || !known.includes(entry)),
  ...wanted.filter((entry) => !known.includes(entry) && !current.includes(entry)),
];
