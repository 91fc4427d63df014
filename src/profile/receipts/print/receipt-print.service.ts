import { inject, Injectable } from '@angular/core';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { NuvikLang, type Receipt, type ReceiptItem, TransactionType } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { createPdf, pdfFont } from '@shared/pdf/create-pdf';
import type { Pdf } from '@shared/pdf/pdf-delivery';
import { formatCurrency } from '@shared/pipes/localize-currency.pipe';
import type { UserOptions } from 'jspdf-autotable';
import * as rules from '../receipt-rules';
import { formatReceiptDate, fullDateTimeOptions, shortTimeOptions } from '../refactor-date.pipe';

type Row = [label: string, value: string];

const texts = 'user-receipts.detail';

/** Writes the receipt that a citizen keeps. */
@Injectable({ providedIn: 'root' })
export class ReceiptPrintService {
  private readonly translate = inject(TranslateService);
  private readonly organisationTag = inject(Store).selectSignal(selectOrganisationTag);

  async generatePDF(receipt: Receipt): Promise<Pdf> {
    const [pdf, { autoTable }] = await Promise.all([createPdf(), import('jspdf-autotable')]);
    const title = this.getHeader(receipt);
    pdf.setProperties({ title });
    pdf.setLanguage(this.getLocale());

    autoTable(pdf, { theme: 'plain', styles: { font: pdfFont, fontSize: 20 }, body: [[title]] });
    autoTable(pdf, this.getItems(receipt));
    autoTable(pdf, this.getTransactionDetails(receipt));
    if (rules.hasPaymentSection(receipt)) autoTable(pdf, this.getPaymentDetails(receipt));
    if (!receipt.transactionSuccess) autoTable(pdf, this.getTransactionFailedTable());

    return { url: pdf.output('bloburl').toString(), output: pdf.output('datauristring') };
  }

  getHeader(receipt: Receipt): string {
    return this.translate.instant(rules.headerKey(receipt));
  }

  getItems(receipt: Receipt): UserOptions {
    const heading = rules.itemHeadingKey(receipt, this.organisationTag() === 'QORA');
    const city = this.createBaseTableRow(`${texts}.city`, receipt.organisation);
    let rows: Row[] = [];
    if (rules.isSubscription(receipt)) {
      const items = receipt.items.map(({ description, code }): Row => [
        rules.withNumber(description ?? '', code),
        '',
      ]);
      rows = [...items, city];
    } else if (heading) {
      rows = receipt.items.flatMap((item) => [
        this.createBaseTableRow(heading),
        city,
        ...(receipt.transactionType === TransactionType.PARKING ? this.getParkingRows(item) : []),
      ]);
    }
    return this.createBaseTable(`${texts}.items`, rows);
  }

  getTransactionDetails(receipt: Receipt): UserOptions {
    const { items, paymentMethodType, receiptNumber, created_at, serviceFees, subtotal, total } = receipt;
    const paymentType = rules.isRefund(receipt) ? 'CREDIT' : paymentMethodType;
    const rows = [
      this.createBaseTableRow(
        `${texts}.paymentMethodType.label`,
        this.translate.instant(`${texts}.paymentMethodType.${paymentType}`),
      ),
    ];
    if (receiptNumber) rows.push(this.createBaseTableRow(`${texts}.receipt-no`, receiptNumber));
    rows.push(this.createBaseTableRow(`${texts}.date-time`, this.getFullDateTime(created_at)));
    for (const { description, amount } of items.slice(0, 1))
      rows.push([description ?? '', this.getCurrencyString(amount)]);
    if (serviceFees)
      rows.push(this.createBaseTableRow(`${texts}.service-fee`, this.getCurrencyString(serviceFees)));
    if (subtotal != null)
      rows.push(this.createBaseTableRow(`${texts}.subtotal`, this.getCurrencyString(subtotal)));
    for (const { name, taxNumber, amount } of receipt.taxes ?? []) {
      rows.push([
        rules.withNumber(name || this.translate.instant(`${texts}.tax`), taxNumber),
        this.getCurrencyString(amount),
      ]);
    }
    if (total != null)
      rows.push(this.createBaseTableRow(`${texts}.total-price`, this.getCurrencyString(total)));
    return this.createBaseTable(`${texts}.transaction`, rows);
  }

  getPaymentDetails(receipt: Receipt): UserOptions {
    const { cardNumber, cardType, transactionNumber, authorizationNumber } = receipt.paymentDetails ?? {};
    const details = [
      ['paymentDetails.card-number', cardNumber],
      ['paymentDetails.card-type', rules.cardTypeName(cardType)],
      ['paymentDetails.transaction-number', transactionNumber],
      ['paymentDetails.authorization-number', authorizationNumber],
      ['price', this.getCurrencyString(receipt.total)],
    ];
    return this.createBaseTable(
      rules.paymentHeadingKey(receipt),
      details
        .filter(([, value]) => value)
        .map(([label, value]) => this.createBaseTableRow(`${texts}.${label}`, value)),
    );
  }

  getTransactionFailedTable(): UserOptions {
    const table = this.createBaseTable('user-receipts.transaction-failed', [], 'red');
    return { ...table, headStyles: { ...table.headStyles, textColor: '#ffffff' } };
  }

  createBaseTable(title: string, rows: Row[], fillColor = '#ffffff'): UserOptions {
    return {
      theme: 'plain',
      styles: { font: pdfFont, fillColor },
      // The typeface comes in one weight: size tells the headings apart.
      headStyles: { fontStyle: 'normal', fontSize: 13 },
      columnStyles: { 1: { halign: 'right' } },
      head: [[this.translate.instant(title), '']],
      body: rows,
    };
  }

  createBaseTableRow(label: string, value = ''): Row {
    return [this.translate.instant(label), value];
  }

  getShortDate(date: string | number): string {
    return formatReceiptDate(date, this.getLocale(), { dateStyle: 'short' });
  }

  getShortTime(date: string | number): string {
    return formatReceiptDate(date, this.getLocale(), shortTimeOptions);
  }

  getFullDateTime(date: string | number): string {
    return formatReceiptDate(date, this.getLocale(), fullDateTimeOptions);
  }

  getCurrencyString(amount: number | undefined): string {
    return amount == null ? '' : formatCurrency(amount, this.translate.currentLang());
  }

  private getParkingRows({ zone, licensePlate, start, end }: ReceiptItem): Row[] {
    const rows = [
      this.createBaseTableRow(`${texts}.parking-zone`, zone),
      this.createBaseTableRow(`${texts}.license-plate`, licensePlate),
    ];
    if (rules.isRealDate(start)) {
      rows.push(
        this.createBaseTableRow(`${texts}.date`, this.getShortDate(start)),
        this.createBaseTableRow(`${texts}.start`, this.getShortTime(start)),
      );
    }
    if (rules.isRealDate(end)) rows.push(this.createBaseTableRow(`${texts}.end`, this.getShortTime(end)));
    return rows;
  }

  private getLocale(): 'en-CA' | 'fr-CA' {
    return this.translate.currentLang() === NuvikLang.FR ? 'fr-CA' : 'en-CA';
  }
}
