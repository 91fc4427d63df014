import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { DonationOrganisation, MarketCart, MarketCartItem } from '@models';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  ignoreElements,
  map,
  type Observable,
  of,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { Sessions } from '../auth/session';
import { gatewayUrl } from '../gateway';
import { firstReply, ReplyCache } from '../reply-cache';
import { WINDOW } from '../window';
import { CartQueue } from './cart-queue';

/** An empty cart may come without its lines, or not at all. */
export type CartAnswer = Partial<MarketCart> | null;

/** What the cart holds, in one form: tickets alone have a quantity. */
export const readCart = (answer: CartAnswer, organisations: readonly DonationOrganisation[]): MarketCart => ({
  ...answer,
  _id: answer?._id ?? '',
  items: (answer?.items ?? []).map((line) =>
    organisations.some(({ _id }) => _id === line.item?._id) ? { ...line, quantity: undefined } : line,
  ),
});

/** The citizen's cart on the server, for donations and tickets. */
@Injectable({ providedIn: 'root' })
export class MarketCartService {
  private readonly http = inject(HttpClient);
  private readonly queue = inject(CartQueue);
  private readonly sessions = inject(Sessions);
  private readonly storage = inject(WINDOW).localStorage;
  private readonly organisations = new ReplyCache<DonationOrganisation[]>([]);

  getOrganisations(): Observable<DonationOrganisation[] | null> {
    return this.organisations.read('donationOrgs', () =>
      this.http.get<DonationOrganisation[] | null>(gatewayUrl`/market/items/donation/browse`),
    );
  }

  clearCache(): void {
    this.organisations.clear();
  }

  read(): Observable<MarketCart> {
    return this.send(defer(() => this.readUnpaid()));
  }

  /** Any request that the gateway answers with the cart. */
  send(request: Observable<CartAnswer>): Observable<MarketCart> {
    return this.queue.send(request.pipe(switchMap((answer) => this.understand(answer))));
  }

  /** The gateway may keep in the cart what was paid: these lines leave it now, or when it is next read. */
  takeOut(lines: readonly string[]): void {
    this.keepPaidLines([...this.paidLines(), ...lines]);
    this.read().subscribe({ error: (failure: unknown) => console.error(failure) });
  }

  private readUnpaid(): Observable<CartAnswer> {
    const paid = this.paidLines();
    const answer$ = this.http.get<CartAnswer>(gatewayUrl`/market/cart`);
    return answer$.pipe(
      switchMap((answer) =>
        this.understand(answer).pipe(
          switchMap(({ items }) => {
            const removals = items.filter(({ _id }) => paid.includes(_id)).map((line) => this.remove(line));
            return removals.length ? concat(...removals, answer$) : of(answer);
          }),
        ),
      ),
      tap((answer) => {
        // What stands there all the same is taken out at the next reading.
        const isLeft = (line: string) => !!answer?.items?.some(({ _id }) => _id === line);
        this.keepPaidLines(this.paidLines().filter((line) => !paid.includes(line) || isLeft(line)));
      }),
    );
  }

  /** The gateway knows tickets in the cart by their type, donations by their line. */
  private remove({ _id, item, quantity }: MarketCartItem): Observable<never> {
    return this.http.delete(gatewayUrl`/market/cart/${quantity && item ? item._id : _id}`).pipe(
      // Gone already: another tab takes them out, too.
      catchError((failure: unknown) =>
        failure instanceof HttpErrorResponse && failure.status === 404 ? EMPTY : throwError(() => failure),
      ),
      ignoreElements(),
    );
  }

  private understand(answer: CartAnswer): Observable<MarketCart> {
    if (!answer?.items?.some(({ quantity }) => quantity)) return of(readCart(answer, []));
    return firstReply(this.getOrganisations()).pipe(
      // A town may sell tickets and collect no donations.
      catchError(() => of([])),
      map((organisations) => readCart(answer, organisations)),
    );
  }

  private paidLines(): string[] {
    return JSON.parse(this.storage.getItem(this.paidKey()) ?? '[]') as string[];
  }

  private keepPaidLines(lines: readonly string[]): void {
    this.storage.setItem(this.paidKey(), JSON.stringify(lines));
  }

  private paidKey(): string {
    return `PAID_LINES ${this.sessions.current().key}`;
  }
}
