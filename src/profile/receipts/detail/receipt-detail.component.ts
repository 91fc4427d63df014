/*
 * Presents one receipt in a dialog and offers it as a PDF. The receipt comes in as dialog data and
 * stays the same while the dialog is open, so most of what is shown is derived from it once. The
 * wording rules live in a separate module, and the PDF is made by one service and delivered by
 * another.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { PaymentMethodType, type Receipt } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { PdfDelivery } from '@shared/pdf/pdf-delivery';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { ReceiptPrintService } from '../print/receipt-print.service';
import * as rules from '../receipt-rules';
import { fullDateTimeOptions, RefactorDatePipe, shortTimeOptions } from '../refactor-date.pipe';
import { ReceiptRowComponent } from './receipt-row.component';

const texts = 'user-receipts.detail';

@Component({
  selector: 'app-receipt-detail',
  imports: [
    DialogTitleComponent,
    LocalizeCurrencyPipe,
    MatProgressSpinner,
    ReceiptRowComponent,
    RefactorDatePipe,
    TranslatePipe,
  ],
  templateUrl: './receipt-detail.component.html',
  styleUrl: './receipt-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptDetailComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly pdfDelivery = inject(PdfDelivery);
  private readonly receiptPrintService = inject(ReceiptPrintService);
  private readonly organisationTag = inject(Store).selectSignal(selectOrganisationTag);

  protected readonly data = inject<Receipt>(MAT_DIALOG_DATA);
  protected readonly loading = signal(false);
  /**
   * Makes the imported functions reachable from the template, which sees only members of the
   * class.
   */
  protected readonly rules = rules;
  protected readonly fullDateTimeOptions = fullDateTimeOptions;
  protected readonly shortTimeOptions = shortTimeOptions;

  /**
   * Computed because the organisation tag is a signal and may change or arrive later; the receipt
   * itself does not.
   */
  protected readonly itemHeading = computed(() =>
    rules.itemHeadingKey(this.data, this.organisationTag() === 'QORA'),
  );
  /**
   * Field initialisers run in order, so this has to stay below data, which the method reads.
   */
  protected readonly paymentTypeKey = this.getPaymentTypeKey();

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  protected async generatePDF(): Promise<void> {
    this.loading.set(true);
    // The current time in milliseconds keeps the names apart when the same receipt is saved twice.
    const fileName = `nuvik+_receipt_${this.data.created_at}-${Date.now()}.pdf`;
    await this.pdfDelivery.deliver(() => this.receiptPrintService.generatePDF(this.data), fileName);
    this.loading.set(false);
  }

  private getPaymentTypeKey(): string | undefined {
    const { paymentMethodType } = this.data;
    // A method that the enum does not know gets no key, instead of one without a translation.
    if (!(paymentMethodType in PaymentMethodType)) return undefined;
    // A refund to a credit card has its own wording: the key ends in CREDIT, while a payment by
    // the same card ends in the method's type.
    const isCardRefund = paymentMethodType === PaymentMethodType.CREDIT_CARD && rules.isRefund(this.data);
    return `${texts}.paymentMethodType.${isCardRefund ? 'CREDIT' : paymentMethodType}`;
  }
}
