import type { Page, PageOptions, Receipt } from '@models';
import { createReducer, on } from '@ngrx/store';
import { setUserReceipts, setUserReceiptsPageOptionsAction } from './user-receipts.actions';

export interface UserReceiptsState {
  userReceiptsList: Page<Receipt>;
  pageOptions: PageOptions;
}

export const initialUserReceiptsState: UserReceiptsState = {
  userReceiptsList: { docs: [] },
  pageOptions: { page: 1, pageSize: 10 },
};

export const userReceiptsReducer = createReducer<UserReceiptsState>(
  initialUserReceiptsState,
  on(setUserReceipts, (state, { userReceiptsList }) => ({ ...state, userReceiptsList })),
  on(setUserReceiptsPageOptionsAction, (state, { pageOptions }) => ({ ...state, pageOptions })),
);
