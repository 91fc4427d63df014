import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { GeoidService } from '@core/services/location/location.services';
import type { CivicAddress } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { formatAddress } from '@shared/forms/format-address';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import type { SelectOption } from '@shared/forms/select/select-option';
import { FormSelectionListComponent } from '@shared/forms/selection-list/form-selection-list.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { take } from 'rxjs';

/** Finds a civic address by free text and closes with the record chosen. */
@Component({
  selector: 'app-edit-address-dialog',
  imports: [
    DialogTitleComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectionListComponent,
    LoadingButtonComponent,
    MatProgressSpinner,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './edit-address-dialog.component.html',
  styleUrl: './edit-address-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditAddressDialogComponent {
  private readonly dialog = inject<MatDialogRef<unknown, CivicAddress | ''>>(MatDialogRef);
  private readonly geoid = inject(GeoidService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly searchForm = new FormGroup({
    query: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly addressForm = new FormGroup({
    address: new FormControl<CivicAddress | ''>('', { nonNullable: true, validators: Validators.required }),
  });
  private readonly query = this.searchForm.controls.query;
  private readonly addressControl = this.addressForm.controls.address;

  protected readonly loading = signal(false);
  protected readonly hasResults = signal(false);
  protected readonly listData = signal<SelectOption<CivicAddress>[]>([]);
  protected readonly problem = signal<string | undefined>(undefined);
  protected readonly address = toSignal(this.addressControl.valueChanges, { initialValue: '' });

  constructor() {
    this.addressControl.valueChanges.pipe(takeUntilDestroyed()).subscribe((address) => {
      if (address) this.query.setValue(formatAddress(address, ''));
    });
  }

  protected querySearch(): void {
    this.searchForm.markAllAsTouched();
    if (this.loading() || this.searchForm.invalid) return;
    this.loading.set(true);
    this.problem.set(undefined);
    this.geoid
      .searchAddressQuery(this.query.value)
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (found) => {
          // The earlier choice may not be among the new results.
          this.addressControl.reset();
          this.listData.set(found.map(toOption));
          this.hasResults.set(true);
          this.loading.set(false);
          if (!found.length) this.problem.set('common.errors.noAddressFound');
        },
        error: () => {
          this.loading.set(false);
          this.problem.set('common.errors.addressSearchFailed');
        },
      });
  }

  protected closeDialog(): void {
    this.dialog.close(this.addressControl.value);
  }
}

/** Unlike the one line of an address, the list begins with the house number, by which one looks for it. */
function toOption(record: CivicAddress): SelectOption<CivicAddress> {
  const value = { ...record, unit: record.unit ?? '' };
  const number = [value.number, value.unit].filter(Boolean).join(' ');
  const text = escapeHtml(formatAddress({ ...value, number, unit: '' }));
  return { value, label: `<i class="icon-map" aria-hidden="true"></i> ${text}` };
}
