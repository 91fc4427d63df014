/*
 * Offers two reads that fill the store while their streams tell the caller when they are done or
 * have failed. It injects at once, so it must be called in an injection context; the functions it
 * returns can run later, outside one.
 */
import { inject } from '@angular/core';
import { DonationsService } from '@core/services/market/donations.service';
import { firstReply } from '@core/services/reply-cache';
import { ActionSender } from '@core/store/action-sender';
import {
  donationsCartGetCart,
  donationsCartGetCartFailure,
  donationsCartGetCartSuccess,
  setDonationOrganisations,
} from '@core/store/donations/donations.actions';
import type { DonationOrganisation } from '@models';
import { Store } from '@ngrx/store';
import { map, type Observable, tap } from 'rxjs';

/** What the pages of a donation read on their way: the store then holds it too. */
export const injectDonationReads = () => {
  const sender = inject(ActionSender);
  const store = inject(Store);
  const service = inject(DonationsService);
  return {
    // Yields just true: the cart itself is to be taken from the store.
    readCart: (): Observable<true> =>
      sender.send(donationsCartGetCart(), donationsCartGetCartSuccess, donationsCartGetCartFailure).pipe(
        map((answer) => {
          // The failure arrives as an ordinary action; thrown, it becomes an error of the stream,
          // and a load built on it fails instead of seeming complete.
          if ('error' in answer) throw answer.error;
          return true;
        }),
      ),
    // The organisations are dispatched before they are passed on to the subscriber.
    readOrganisations: (): Observable<DonationOrganisation[]> =>
      firstReply(service.getDonationOrganizations()).pipe(
        tap((organisations) => store.dispatch(setDonationOrganisations({ organisations }))),
      ),
  };
};
