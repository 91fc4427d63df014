import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { DonationOrganisation, MarketCart } from '@models';
import { catchError, concat, defer, last, map, type Observable, of, switchMap, tap } from 'rxjs';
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
    return this.http.get<CartAnswer>(gatewayUrl`/market/cart`).pipe(
      switchMap((answer) => {
        const removals = (answer?.items ?? [])
          .filter(({ _id }) => paid.includes(_id))
          .map(({ _id }) => this.http.delete<CartAnswer>(gatewayUrl`/market/cart/${_id}`));
        return concat(of(answer), ...removals).pipe(last());
      }),
      tap(() => this.keepPaidLines(this.paidLines().filter((line) => !paid.includes(line)))),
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
