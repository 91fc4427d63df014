import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { GeoidService } from '@core/services/location/location.services';
import type { CivicAddress } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, debounceTime, filter, of, switchMap, tap } from 'rxjs';
import { concatAddress } from '../format-address';
import { FormControlBase } from '../form-control';

/** Searches civic addresses while the citizen types; the suggestion picked is the value. */
@Component({
  selector: 'app-address-autocomplete',
  imports: [MatAutocompleteModule, ReactiveFormsModule, TranslatePipe],
  templateUrl: './address-autocomplete.component.html',
  styleUrl: './address-autocomplete.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressAutocompleteComponent extends FormControlBase<CivicAddress | null> {
  readonly label = input<string>();
  readonly placeholder = input('');
  readonly displayClearButton = input(true, { transform: booleanAttribute });
  readonly validation = input(true, { transform: booleanAttribute });

  /** Holds the text being typed, or the chosen record. */
  protected readonly field = new FormControl<string | CivicAddress | null>(null);
  protected readonly content = toSignal(this.field.valueChanges);
  protected readonly suggestions = signal<CivicAddress[]>([]);
  /** Why a search offers nothing. */
  protected readonly problem = signal<string | undefined>(undefined);

  protected readonly toText = (content: string | CivicAddress | null) =>
    typeof content === 'string' ? content : concatAddress(content);

  private readonly geoid = inject(GeoidService);
  private lastSearch = '';

  constructor() {
    super();
    effect(() =>
      this.isDisabled() ? this.field.disable({ emitEvent: false }) : this.field.enable({ emitEvent: false }),
    );
    // An empty field offers nothing of the past.
    this.field.valueChanges
      .pipe(
        filter((content) => !content),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.suggestions.set([]);
        this.problem.set(undefined);
        this.lastSearch = '';
      });
    this.field.valueChanges
      .pipe(
        // Text too short to search is dropped here, and so does not cancel a longer one that still waits.
        filter((content): content is string => typeof content === 'string' && content.trim().length > 3),
        debounceTime(700),
        filter((text) => text !== this.lastSearch),
        tap((text) => (this.lastSearch = text)),
        switchMap((text) => this.geoid.searchAddressQuery(text).pipe(catchError(() => of(undefined)))),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        // The citizen has chosen or cleared an address meanwhile.
        const isLate = !this.field.value || typeof this.field.value !== 'string';
        // The same text may be tried again.
        if (isLate || !found) this.lastSearch = '';
        if (isLate) return;
        this.suggestions.set(found ?? []);
        if (!found) this.problem.set('common.errors.addressSearchFailed');
        else this.problem.set(found.length ? undefined : 'common.errors.noAddressFound');
      });
  }

  override writeValue(value: CivicAddress | null): void {
    super.writeValue(value);
    this.field.setValue(value || null);
  }

  optionsSelected(address: CivicAddress | null): void {
    this.choose(address);
    this.field.setValue(address);
    this.problem.set(undefined);
  }

  clear(): void {
    this.optionsSelected(null);
  }
}
