import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { selectAuthSub } from '@core/store/auth/auth.selectors';
import { selectLanguage, selectOrganisationTag } from '@core/store/global/global.selectors';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { MarketCart } from '@models';
import { createSelector, Store } from '@ngrx/store';
import {
  BehaviorSubject,
  catchError,
  map,
  mergeMap,
  type Observable,
  switchMap,
  take,
  tap,
  throwError,
  withLatestFrom,
} from 'rxjs';
import { gatewayUrl } from '../gateway';
import { DonationsService } from './donations.service';

/** A cart belongs to a user, in a language, at an organisation. */
const selectCartKey = createSelector(selectAuthSub, selectLanguage, selectOrganisationTag, (...parts) =>
  parts.join('|'),
);

@Injectable()
export class DonationsServiceImpl extends DonationsService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly carts = new Map<string, BehaviorSubject<MarketCart | undefined>>();

  getDonationCart(): Observable<MarketCart | undefined> {
    return this.store.select(selectCartKey).pipe(
      take(1),
      switchMap((key) => this.carts.get(key) ?? this.readCart(key)),
    );
  }

  addDonationToCart({ donationId, cost }: { donationId: string; cost: number }): Observable<MarketCart> {
    return this.store.select(selectProfileId).pipe(
      take(1),
      mergeMap((userId) =>
        userId
          ? this.http.post<MarketCart>(gatewayUrl`/market/cart`, { id: donationId, userId, options: cost })
          : throwError(() => new Error('User ID not found')),
      ),
      this.publish(),
    );
  }

  removeDonationFromCartAPI(cartItemId: string): Observable<MarketCart> {
    return this.http.delete<MarketCart>(gatewayUrl`/market/cart/${cartItemId}`).pipe(
      this.publish(),
      catchError((error: unknown) => {
        console.error(`Service: Error deleting cart item ${cartItemId}:`, error);
        return throwError(() => new Error('Failed to remove item from cart'));
      }),
    );
  }

  clearCartAPI(): Observable<MarketCart> {
    return this.http.delete<MarketCart>(gatewayUrl`/market/cart`).pipe(
      this.publish(),
      catchError((error: unknown) => {
        console.error('Service: Error clearing cart:', error);
        return throwError(() => new Error('Failed to clear cart'));
      }),
    );
  }

  private readCart(key: string): Observable<MarketCart | undefined> {
    const cart$ = new BehaviorSubject<MarketCart | undefined>(undefined);
    this.carts.set(key, cart$);
    this.http.get<MarketCart>(gatewayUrl`/market/cart`).subscribe({
      next: (cart) => cart$.next(cart),
      error: (error: unknown) => console.error(error),
    });
    return cart$;
  }

  /** Whoever follows the cart sees the answer too. */
  private publish() {
    return (answer$: Observable<MarketCart>) =>
      answer$.pipe(
        withLatestFrom(this.store.select(selectCartKey)),
        tap(([cart, key]) => this.carts.get(key)?.next(cart)),
        map(([cart]) => cart),
      );
  }
}
