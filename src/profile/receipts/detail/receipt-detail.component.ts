import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { PaymentMethodType, type Receipt } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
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
  private readonly messages = inject(MessageService);
  private readonly receiptPrintService = inject(ReceiptPrintService);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);
  private readonly organisationTag = inject(Store).selectSignal(selectOrganisationTag);

  protected readonly data = inject<Receipt>(MAT_DIALOG_DATA);
  protected readonly loading = signal(false);
  protected readonly rules = rules;
  protected readonly fullDateTimeOptions = fullDateTimeOptions;
  protected readonly shortTimeOptions = shortTimeOptions;

  protected readonly itemHeading = computed(() =>
    rules.itemHeadingKey(this.data, this.organisationTag() === 'QORA'),
  );
  protected readonly paymentTypeKey = this.getPaymentTypeKey();

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  protected async generatePDF(): Promise<void> {
    if (Capacitor.getPlatform() !== 'web') return this.downloadPDF();
    // Browsers allow a new window only within the click itself, and the PDF takes a moment.
    const target = this.window.open('', '_blank');
    try {
      const { url } = await this.receiptPrintService.generatePDF(this.data);
      if (!target) throw new Error('The browser blocked the new window');
      target.location.href = url;
    } catch (error) {
      target?.close();
      this.reportFailure('download-error', error);
    }
  }

  /** Saves the PDF among the phone's documents. */
  private async downloadPDF(): Promise<void> {
    this.loading.set(true);
    try {
      const { output } = await this.receiptPrintService.generatePDF(this.data);
      const path = `nuvik+_receipt_${this.data.created_at}-${Date.now()}.pdf`.replaceAll(':', '');
      if (!(await this.requestFileSystemPermissions())) return;
      await Filesystem.writeFile({ path, directory: Directory.Documents, data: output });
      this.messages.success();
    } catch (error) {
      this.reportFailure('download-error', error);
    } finally {
      this.loading.set(false);
    }
  }

  private async requestFileSystemPermissions(): Promise<boolean> {
    try {
      const { publicStorage } = await Filesystem.requestPermissions();
      if (publicStorage !== 'denied') return true;
      this.messages.error(this.translate.instant(`${texts}.permission-denied`));
    } catch (error) {
      this.reportFailure('permission-error', error);
    }
    return false;
  }

  private reportFailure(text: string, error: unknown): void {
    console.error(error);
    this.messages.error(this.translate.instant(`${texts}.${text}`));
  }

  private getPaymentTypeKey(): string | undefined {
    const { paymentMethodType } = this.data;
    if (!(paymentMethodType in PaymentMethodType)) return undefined;
    const isCardRefund = paymentMethodType === PaymentMethodType.CREDIT_CARD && rules.isRefund(this.data);
    return `${texts}.paymentMethodType.${isCardRefund ? 'CREDIT' : paymentMethodType}`;
  }
}
