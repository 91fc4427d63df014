import { ChangeDetectionStrategy, Component, computed, inject, Injector, output } from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import type { PostalAddress } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { formatAddress } from '@shared/forms/format-address';
import { FormControlBase } from '@shared/forms/form-control';
import { switchMap } from 'rxjs';

/** Holds one civic address, which the citizen looks up in a dialog. */
@Component({
  selector: 'app-address-card',
  imports: [TranslatePipe],
  templateUrl: './address-card.component.html',
  styleUrl: './address-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressCardComponent extends FormControlBase<PostalAddress | ''> {
  /** The address in one line, whenever it was written. */
  readonly selectedAddressChange = output<string>();
  /** Tells a dialog around the card to hide while the search lies over it, and to show itself again. */
  readonly toggleCurrentDialogVisibility = output();

  protected readonly formattedAddress = computed(() => {
    const address = this.value();
    return address ? formatAddress(address, '') : '';
  });

  private readonly injector = inject(Injector);

  /** An address that the form itself writes is reported back too, but an empty form stays untouched. */
  override writeValue(address: PostalAddress | ''): void {
    if (address) this.choose(address);
    else super.writeValue(address);
    this.selectedAddressChange.emit(this.formattedAddress());
  }

  editAddress(): void {
    openLazyDialog<unknown, PostalAddress | ''>(
      this.injector,
      () => import('./edit-address-dialog.component').then((m) => m.EditAddressDialogComponent),
      { panelClass: 'nuvik-dialog' },
    )
      .pipe(
        switchMap((dialog) => {
          this.toggleCurrentDialogVisibility.emit();
          // Once it is closed, the focus already looks for the button that opened it.
          return dialog.beforeClosed();
        }),
      )
      .subscribe((address) => {
        if (address) this.writeValue(address);
        this.toggleCurrentDialogVisibility.emit();
      });
  }
}
