import { signal } from '@angular/core';
import { defer, finalize, type MonoTypeOperatorFunction } from 'rxjs';

/** Whose requests are on their way, by id: for what has to wait for the answer. */
export class Underway<Id = string> {
  private readonly running = signal<readonly Id[]>([]);
  readonly ids = this.running.asReadonly();

  has(id: Id): boolean {
    return this.running().includes(id);
  }

  /** Counts the id in until the request has ended, however it ends. */
  mark<Answer>(id: Id): MonoTypeOperatorFunction<Answer> {
    return (request$) =>
      defer(() => {
        this.running.update((ids) => [...ids, id]);
        return request$.pipe(
          finalize(() => this.running.update((ids) => ids.filter((other) => other !== id))),
        );
      });
  }
}
