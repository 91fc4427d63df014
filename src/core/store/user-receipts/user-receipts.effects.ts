import { inject, Injectable } from '@angular/core';
import { UserReceiptsService } from '@core/services/user-receipts/user-receipts.service';
import type { PageOptions } from '@models';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, createSelector, Store } from '@ngrx/store';
import { catchError, EMPTY, mergeMap, type Observable, of, switchMap } from 'rxjs';
import { selectIsAuthenticated } from '../auth/auth.selectors';
import { selectLanguage, selectOrganisationTag } from '../global/global.selectors';
import * as UserReceiptsActions from './user-receipts.actions';
import { selectUserReceiptsPageOptions } from './user-receipts.selectors';

/** The page that the citizen looks at; there are receipts only for who is signed in. */
const selectWantedPage = createSelector(
  selectIsAuthenticated,
  selectOrganisationTag,
  selectLanguage,
  selectUserReceiptsPageOptions,
  // A new object for each organisation and language, so that a switch reads anew.
  (isAuthenticated, tag, language, options) =>
    isAuthenticated && tag && language ? { ...options } : undefined,
);

@Injectable()
export class UserReceiptsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly receiptsService = inject(UserReceiptsService);

  /** Each request starts the watch anew; the watch reads nothing while nobody is signed in. */
  GetUserReceipts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(UserReceiptsActions.getUserReceipts),
      switchMap(() => this.store.select(selectWantedPage)),
      switchMap((wanted) => (wanted ? this.readPage(wanted) : EMPTY)),
    ),
  );

  private readPage({ page, pageSize }: PageOptions): Observable<Action> {
    return this.receiptsService.getUserReceipts(page, pageSize).pipe(
      mergeMap((userReceiptsList) => [
        UserReceiptsActions.setUserReceipts({ userReceiptsList }),
        UserReceiptsActions.getUserReceiptsSuccess(),
      ]),
      catchError((error) => of(UserReceiptsActions.getUserReceiptsError({ error }))),
    );
  }
}
