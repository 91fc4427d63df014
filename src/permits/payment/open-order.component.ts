import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { PermitPaymentService } from './permit-payment.service';

/** What is known of an order that got stuck, and the way on. */
@Component({
  selector: 'app-open-order',
  imports: [IrrevocableDirective, LoadingButtonComponent, TranslatePipe],
  template: `
    @if (notice(); as text) {
      <p role="alert">{{ text | translate }}</p>
    }
    <button
      type="button"
      class="nuvik-button nuvik-button--fullwidth"
      [appLoadingButton]="isBusy()"
      (click)="goOn()"
    >
      {{ (isPaid() ? 'user-permit.confirmAgain' : 'user-permit.checkAgain') | translate }}
    </button>
    @if (isStuck()) {
      <button
        type="button"
        class="nuvik-button nuvik-button--blue-inversed nuvik-button--fullwidth"
        appIrrevocable
        (click)="abandon.emit()"
      >
        {{ 'user-permit.startAnew' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }

    p {
      padding: 12px 16px;
      border-left: 4px solid var(--warning);
      border-radius: var(--radius-small);
      background: var(--ground);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OpenOrderComponent {
  /** What is ordered. */
  readonly subject = input.required<string>();
  /** The citizen wants to go on with it. */
  readonly again = output();
  /** Or leaves it to the town. */
  readonly abandon = output();

  private readonly payments = inject(PermitPaymentService);

  protected readonly isBusy = computed(() => this.payments.isRunning(this.subject()));
  protected readonly notice = computed(() => this.payments.noticeOf(this.subject()));
  protected readonly isStuck = computed(
    () => !this.isBusy() && this.payments.stageOf(this.subject()) === 'stuck',
  );
  protected readonly isPaid = computed(() =>
    ['paid', 'stuck'].includes(this.payments.stageOf(this.subject()) ?? ''),
  );

  protected goOn(): void {
    if (!this.isBusy()) this.again.emit();
  }
}
