/*
 * Holds a civic address as a form value, shows it as one line and replaces it through a search
 * dialog whose code is loaded on opening. Addresses from the form and from the dialog both pass
 * through writeValue, which treats them as chosen: the form and the change output are told, and
 * the field counts as touched.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
} from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import type { CivicAddress } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { formatAddress } from '../format-address';
import { FormControlBase } from '../form-control';

/** Shows a civic address, and lets the citizen look up another one in a dialog. */
@Component({
  selector: 'app-form-geoid-address',
  imports: [TranslatePipe],
  templateUrl: './form-geoid-address.component.html',
  styleUrl: './form-geoid-address.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormGeoidAddressComponent extends FormControlBase<CivicAddress> {
  readonly label = input('');
  readonly validation = input(true, { transform: booleanAttribute });
  readonly disableUpdateLocationButton = input(false, { transform: booleanAttribute });

  protected readonly formattedAddress = computed(() => {
    const address = this.value();
    return address ? formatAddress(address) : '';
  });

  private readonly injector = inject(Injector);

  /** An address that the form itself writes is reported back too, but a reset form stays untouched. */
  override writeValue(address: CivicAddress): void {
    // The form's callback does not write back to this control, so reporting a written address
    // causes no loop. At the binding's first write no callback is registered yet, and the address
    // is merely stored.
    if (address) this.choose(address);
    else super.writeValue(address);
  }

  openDialog(): void {
    // The injector is passed along because a click runs outside any injection context. Closing
    // without a choice yields undefined, which leaves the present address in place.
    openLazyDialog<unknown, CivicAddress>(
      this.injector,
      () => import('./geoid-address-modal.component').then((m) => m.GeoidAddressModalComponent),
      {
        panelClass: ['geoid-address-modal', 'dialog-fills-phone'],
        maxHeight: 'min(600px, 100dvh - 32px)',
        autoFocus: false,
      },
    )
      .pipe(switchMap((dialog) => dialog.afterClosed()))
      .subscribe((address) => address && this.writeValue(address));
  }
}
