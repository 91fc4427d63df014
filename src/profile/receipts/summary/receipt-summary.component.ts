import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Receipt } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';

/** One row of the payment history; it stands inside a button. */
@Component({
  selector: 'app-receipt-summary',
  imports: [DatePipe, LocalizeCurrencyPipe, TranslatePipe],
  templateUrl: './receipt-summary.component.html',
  styleUrl: './receipt-summary.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptSummaryComponent {
  readonly data = input.required<Receipt>();
}
