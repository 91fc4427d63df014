/*
 * Holds one page of receipts beside the options used to page through them, each replaced whole by
 * its own action. Signing out or switching organisation restores the empty list and page 1 of 10,
 * so receipts from before do not linger.
 */
import type { Page, PageOptions, Receipt } from '@models';
import { createReducer, on } from '@ngrx/store';
import { logout, switchOrganisationSuccess } from '../auth/auth.actions';
import { setUserReceipts, setUserReceiptsPageOptionsAction } from './user-receipts.actions';

export interface UserReceiptsState {
  userReceiptsList: Page<Receipt>;
  pageOptions: PageOptions;
}

const initialState: UserReceiptsState = {
  userReceiptsList: { docs: [] },
  pageOptions: { page: 1, pageSize: 10 },
};

export const userReceiptsReducer = createReducer<UserReceiptsState>(
  initialState,
  on(logout, switchOrganisationSuccess, () => initialState),
  on(setUserReceipts, (state, { userReceiptsList }) => ({ ...state, userReceiptsList })),
  on(setUserReceiptsPageOptionsAction, (state, { pageOptions }) => ({ ...state, pageOptions })),
);
