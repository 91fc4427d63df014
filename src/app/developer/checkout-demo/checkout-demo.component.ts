import { HttpClient } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { messagesOf } from '@core/services/failure';
import { gatewayUrl } from '@core/services/gateway';
import { PaymentService } from '@core/services/payment/payment.service';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { getProfile } from '@core/store/user/user.actions';
import { PaymentMethodType, type PaymentSubmission, TransactionType } from '@models';
import { Store } from '@ngrx/store';

/** Pays a fixed amount through the checkout, as every paying feature does. */
@Component({
  selector: 'app-checkout-demo',
  template: `
    <main class="page">
      <h1 class="page__title">Checkout</h1>
      <div class="box">
        <p>Organisation: {{ organisationTag() }}</p>
        <button type="button" class="nuvik-button" (click)="pay()">Pay {{ total }} dollars</button>
        <h2>Payments</h2>
        <ol aria-label="Payments">
          @for (outcome of outcomes(); track $index) {
            <li>{{ outcome }}</li>
          }
        </ol>
      </div>
    </main>
  `,
  styles: '.box { display: grid; justify-items: start; gap: 16px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutDemoComponent {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly payments = inject(PaymentService);

  protected readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  protected readonly outcomes = signal<string[]>([]);
  protected readonly total = 1234.5;

  protected pay(): void {
    const checkout = this.payments.openPaymentDialog('Test payment', this.total);
    checkout.submit.subscribe((submission) =>
      this.charge(submission).subscribe({
        next: () => {
          this.report(`Paid with ${submission.cardType}`);
          if (submission.retainCard) this.store.dispatch(getProfile());
          checkout.close();
        },
        error: (failure: unknown) => {
          this.report(`Failed: ${messagesOf(failure)}`);
          checkout.setLoading(false);
        },
      }),
    );
  }

  private charge({ token, retainCard }: PaymentSubmission) {
    return this.http.post(gatewayUrl`/payments`, {
      transactionType: TransactionType.DONATION,
      paymentMethodType: PaymentMethodType.CREDIT_CARD,
      reference: token,
      retainCard,
      totalAmount: this.total,
      totalTaxAmount: 0,
      items: [{ code: 'TEST', amount: this.total }],
    });
  }

  private report(outcome: string): void {
    this.outcomes.update((outcomes) => [...outcomes, outcome]);
  }
}
