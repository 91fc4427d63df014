/*
 * Defines the actions for receipts. getUserReceipts names no page, because its effect takes page
 * and size from the store. A page that was read arrives through setUserReceipts, followed by the
 * success action; a failure carries the HTTP error.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import type { Page, PageOptions, Receipt } from '@models';
import { createAction, props } from '@ngrx/store';

export const getUserReceipts = createAction('[UserReceipts Module] - Get User Receipts');
export const getUserReceiptsSuccess = createAction('[UserReceipts Module] - Get User Receipts Success');
export const getUserReceiptsError = createAction(
  '[UserReceipts Module] - Get User Receipts Error',
  props<{ error: HttpErrorResponse }>(),
);
export const setUserReceipts = createAction(
  '[UserReceipts Module] - Set User Receipts',
  props<{ userReceiptsList: Page<Receipt> }>(),
);
export const setUserReceiptsPageOptionsAction = createAction(
  '[UserReceipts Module] - SetUserReceiptsPageOptionsAction',
  props<{ pageOptions: PageOptions }>(),
);
