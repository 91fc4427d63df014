/*
 * Reads the 'userReceipts' slice, which must be registered under that key. Each part is memoised,
 * so new page options alone do not re-emit the list.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { UserReceiptsState } from './user-receipts.reducer';

export const selectUserReceiptsState = createFeatureSelector<UserReceiptsState>('userReceipts');
export const selectUserReceiptsList = createSelector(
  selectUserReceiptsState,
  (state) => state.userReceiptsList,
);
export const selectUserReceiptsPageOptions = createSelector(
  selectUserReceiptsState,
  (state) => state.pageOptions,
);
