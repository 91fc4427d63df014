import { Observable } from 'rxjs';

/** Does the work while no other tab does work of this name; the next one begins after the last value was handled. */
export const underLock = <Value>(
  locks: LockManager,
  name: string,
  work: Observable<Value>,
): Observable<Value> =>
  new Observable((subscriber) => {
    const leaving = new AbortController();
    const begin = () =>
      new Promise<void>((release) => {
        subscriber.add(release);
        work.subscribe(subscriber);
      });
    locks.request(name, { signal: leaving.signal }, begin).catch((error: unknown) => subscriber.error(error));
    return () => leaving.abort();
  });
