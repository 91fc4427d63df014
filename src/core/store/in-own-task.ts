import { debounceTime, type MonoTypeOperatorFunction } from 'rxjs';

/** Passes the latest value on in a task of its own: all that loads at the start would hold up the first page. */
export const inOwnTask = <Value>(): MonoTypeOperatorFunction<Value> => debounceTime(0);
