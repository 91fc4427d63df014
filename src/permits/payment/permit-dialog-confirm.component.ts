import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { selectProfile } from '@core/store/user/user.selectors';
import type { PostalAddress } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { streetOf } from '@shared/forms/format-address';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormTextareaComponent } from '@shared/forms/textarea/form-textarea.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import {
  type PermitPaymentChoice,
  PermitPaymentOption,
  type SinglePermit,
  university,
} from '../permit-records';
import { canPayrollPayBasket, canPayrollPayPermit } from '../permit-rules';
import { VeskSelectPermitComponent } from '../select/vesk-select-permit.component';
import { PermitBasketService } from '../services/permit-basket.service';

const inOneLine = ({ number, unit, city, province, postCode, ...address }: PostalAddress): string => {
  const street = [number, unit && `#${unit}`, streetOf(address)].filter(Boolean).join(' ');
  return [street, city, province, postCode].filter(Boolean).join(', ');
};

/** How a permit is paid; from a town, also where it is sent. */
@Component({
  selector: 'app-permit-dialog-confirm',
  imports: [
    DialogTitleComponent,
    FormInputComponent,
    FormTextareaComponent,
    IrrevocableDirective,
    ReactiveFormsModule,
    TranslatePipe,
    VeskSelectPermitComponent,
  ],
  templateUrl: './permit-dialog-confirm.component.html',
  styleUrl: './permit-dialog-confirm.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitDialogConfirmComponent {
  private readonly dialogRef =
    inject<MatDialogRef<PermitDialogConfirmComponent, PermitPaymentChoice | false>>(MatDialogRef);
  private readonly router = inject(Router);
  private readonly basket = inject(PermitBasketService);
  private readonly permit = inject<SinglePermit | null>(MAT_DIALOG_DATA);
  private readonly profile = inject(Store).selectSignal(selectProfile);

  protected readonly isQora = this.basket.organisation === university;
  protected readonly address = computed(() => {
    const [first] = this.profile()?.addresses ?? [];
    return first && inOneLine(first);
  });
  protected readonly noAddress = computed(() => !this.isQora && !this.address());

  private readonly isPayrollOffered = this.basket.qoraEmployee && this.canPayrollPay();
  protected readonly noteActivated = this.basket.qoraEmployee && !this.permit && !this.isPayrollOffered;
  protected readonly paymentOptions = [
    PermitPaymentOption.CreditCard,
    PermitPaymentOption.Counter,
    ...(this.isPayrollOffered ? [PermitPaymentOption.Payroll] : []),
  ];
  protected readonly paymentType = signal<unknown>(PermitPaymentOption.CreditCard);
  protected readonly company = new FormControl(this.basket.company, { nonNullable: true });
  protected readonly commentSection = new FormControl('', { nonNullable: true });

  protected cancelClick(): void {
    this.dialogRef.close(false);
  }

  protected paymentClick(): void {
    this.basket.company = this.company.value;
    this.dialogRef.close({
      pay: true,
      comment: this.commentSection.value,
      paymentOption: this.paymentType() as PermitPaymentOption,
    });
  }

  /** The basket waits until the citizen is back. */
  protected editAddress(): void {
    this.basket.keep();
    this.dialogRef.close(false);
    void this.router.navigateByUrl('/profile');
  }

  private canPayrollPay(): boolean {
    return this.permit ? canPayrollPayPermit(this.permit) : canPayrollPayBasket(this.basket.basket());
  }
}
