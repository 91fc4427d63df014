import { HttpContextToken, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { selectAuthState } from '@core/store/auth/auth.selectors';
import { Store } from '@ngrx/store';
import {
  catchError,
  EMPTY,
  filter,
  type MonoTypeOperatorFunction,
  Observable,
  takeUntil,
  throwError,
} from 'rxjs';

/*
 * What a citizen begins belongs to him, and to the town where he is signed in. He may sign out, change towns or
 * leave the computer to somebody else before it is done.
 *
 * A single request needs no care: it keeps its session, also when it is repeated. An action of several steps takes
 * hold of the session when the citizen presses, and sends the later ones in it:
 *
 *   const session = this.sessions.hold();
 *   return this.upload(pictures).pipe(switchMap((urls) => session.send(this.http.post(url, { urls }))));
 *
 * Once he has left, a request still goes out with the last token that its session had: the gateway finishes what he
 * began, or refuses it, but never does it for another citizen or town.
 *
 * Whatever follows an answer says whom it is for. What became of the citizen's action is told to him, in whatever
 * town, and to nobody else:
 *
 *   this.cards.order(card).pipe(this.sessions.hold().whileHere()).subscribe(() => this.messages.success());
 *
 * Pages, dialogs and carts are the town's, too, and end with the session: `untilEnded`.
 */
export class Session {
  /** Renewed while the citizen is signed in, and when he signs in again. */
  accessToken?: string;

  constructor(
    private readonly sessions: Sessions,
    readonly key: string,
    readonly citizen?: string,
  ) {}

  /** Whether the citizen is still signed in to the town, or again. */
  isCurrent(): boolean {
    return this.sessions.current() === this;
  }

  /** Whether the citizen is still here, in whatever town. */
  isCitizenHere(): boolean {
    return this.sessions.current().citizen === this.citizen;
  }

  /**
   * The request belongs to this session, whoever is signed in when it is sent. That binds only what is subscribed
   * at once: a request that waits for another one's answer, a timer or a promise needs a `send` of its own.
   */
  send<Answer>(request$: Observable<Answer>): Observable<Answer> {
    return new Observable((subscriber) => this.sessions.within(this, () => request$.subscribe(subscriber)));
  }

  /** Passes on what becomes of an action while the citizen is here. The action itself goes on without him. */
  whileHere<Value>(): MonoTypeOperatorFunction<Value> {
    return (outcome$) =>
      outcome$.pipe(
        filter(() => this.isCitizenHere()),
        catchError((failure: unknown) => (this.isCitizenHere() ? throwError(() => failure) : EMPTY)),
      );
  }

  /** Ends what only matters while the citizen is signed in to the town. */
  untilEnded<Value>(): MonoTypeOperatorFunction<Value> {
    return takeUntil(this.sessions.changes$.pipe(filter(() => !this.isCurrent())));
  }
}

const owner = new HttpContextToken<Session | undefined>(() => undefined);

@Injectable({ providedIn: 'root' })
export class Sessions {
  private readonly store = inject(Store);
  private readonly auth = this.store.selectSignal(selectAuthState);
  private readonly known = new Map<string, Session>();
  private sender?: Session;

  readonly changes$ = this.store.select(selectAuthState);

  constructor() {
    // A session has to know its last token before it ends.
    this.changes$.subscribe(() => this.current());
  }

  /** Of whoever is signed in now; a signal's reader learns of changes. */
  current(): Session {
    const { sub, org, accessToken } = this.auth();
    const key = `${sub} ${org}`;
    const session = this.known.get(key) ?? new Session(this, key, sub);
    session.accessToken = accessToken;
    this.known.set(key, session);
    return session;
  }

  /** The session that what begins now belongs to: the current one, or that of the action that begins it. */
  hold(): Session {
    return this.sender ?? this.current();
  }

  /** A request belongs to the session in which it was first sent. */
  of({ context }: HttpRequest<unknown>): Session {
    const session = context.get(owner) ?? this.hold();
    context.set(owner, session);
    return session;
  }

  within<Result>(session: Session, begin: () => Result): Result {
    const before = this.sender;
    this.sender = session;
    try {
      return begin();
    } finally {
      this.sender = before;
    }
  }
}
