import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { MatPaginator, MatPaginatorIntl, type PageEvent } from '@angular/material/paginator';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { injectReport } from '@core/services/analytics/report';
import {
  getUserReceipts,
  getUserReceiptsError,
  getUserReceiptsSuccess,
  setUserReceiptsPageOptionsAction,
} from '@core/store/user-receipts/user-receipts.actions';
import {
  selectUserReceiptsList,
  selectUserReceiptsPageOptions,
} from '@core/store/user-receipts/user-receipts.selectors';
import type { Receipt } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { PaginatorLabels } from '@shared/paginator/paginator-labels';
import { ReceiptDetailComponent } from '../detail/receipt-detail.component';
import { ReceiptSummaryComponent } from '../summary/receipt-summary.component';

/** The payment history. Receipts read earlier show at once, while each visit reads them anew. */
@Component({
  selector: 'app-user-receipts',
  imports: [EmptyStateComponent, MatPaginator, MatProgressSpinner, ReceiptSummaryComponent, TranslatePipe],
  templateUrl: './user-receipts.component.html',
  styleUrl: './user-receipts.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: MatPaginatorIntl, useClass: PaginatorLabels }],
})
export class UserReceiptsComponent {
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly report = injectReport('Receipts');

  private readonly list = this.store.selectSignal(selectUserReceiptsList);
  protected readonly pageOptions = this.store.selectSignal(selectUserReceiptsPageOptions);
  protected readonly receipts = computed(() => this.list().docs);
  protected readonly length = computed(() => this.list().totalDocs ?? 0);
  /** Nothing can be shown before the answer. */
  protected readonly loading = signal(!this.receipts().length);
  protected readonly failed = signal(false);

  constructor() {
    inject(Actions)
      .pipe(ofType(getUserReceiptsSuccess, getUserReceiptsError), takeUntilDestroyed())
      .subscribe(({ type }) => {
        this.loading.set(false);
        this.failed.set(type === getUserReceiptsError.type);
        if (!this.failed()) this.reportList();
      });
    this.store.dispatch(getUserReceipts());

    // The next visit begins with the newest payments.
    inject(DestroyRef).onDestroy(() => {
      if (this.pageOptions().page > 1) this.showPage(1, this.pageOptions().pageSize);
    });
  }

  protected retry(): void {
    this.failed.set(false);
    this.loading.set(!this.receipts().length);
    this.store.dispatch(getUserReceipts());
  }

  protected myReceiptsPageChange({ pageIndex, pageSize }: PageEvent): void {
    this.showPage(pageIndex + 1, pageSize);
  }

  protected openReceiptDetailsDialog(receipt: Receipt): void {
    this.dialog.open<ReceiptDetailComponent, Receipt>(ReceiptDetailComponent, {
      data: receipt,
      panelClass: ['receipt-dialog-component', 'dialog-narrow', 'dialog-fills-tablet', 'modal-scrollable'],
      maxWidth: '520px',
      autoFocus: false,
    });
    this.report('Transaction_Details', 'Transaction Details', { transaction_types: receipt.transactionType });
  }

  private showPage(page: number, pageSize: number): void {
    this.store.dispatch(setUserReceiptsPageOptionsAction({ pageOptions: { page, pageSize } }));
  }

  private reportList(): void {
    this.report('View_List_Transaction', 'List Transactions', { transactions_List: this.receipts().length });
  }
}
