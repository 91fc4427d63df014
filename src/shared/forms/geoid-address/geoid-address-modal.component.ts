/*
 * Searches for civic addresses by street, postal code, city and unit, lists the answers and closes
 * the dialog with the chosen record. Both searches go through run, which checks the form, asks the
 * service and hands the answer to the caller's step as list options. The ordinary search fills the
 * first list and switches the view; the forced one fills a second list, which is then shown
 * instead. The choice is held in a form of its own, from which select takes the result.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { GeoidService } from '@core/services/location/location.services';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import type { CivicAddress } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { catchError, EMPTY, type Observable, type Subscription, take } from 'rxjs';
import { InlineHtmlPipe } from '../../pipes/inline-html.pipe';
import { FormErrorComponent } from '../error/form-error.component';
import { formatAddress } from '../format-address';
import { FormInputComponent } from '../input/form-input.component';
import type { SelectOption } from '../select/select-option';
import { FormSelectionListComponent } from '../selection-list/form-selection-list.component';

/**
 * Letters and digits alternate, with at most one space in the middle: 'J0L 1M0' and 'j0l1m0' pass,
 * 'J0L  1M0' does not.
 */
const postalCode = /^[A-Za-z]\d[A-Za-z] ?\d[A-Za-z]\d$/;

const requiredText = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Finds a civic address by its parts and closes with the record chosen. */
@Component({
  selector: 'app-geoid-address-modal',
  imports: [
    DialogTitleComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectionListComponent,
    InlineHtmlPipe,
    MatProgressSpinner,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './geoid-address-modal.component.html',
  styleUrl: './geoid-address-modal.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GeoidAddressModalComponent {
  private readonly geoid = inject(GeoidService);
  private readonly dialog = inject<MatDialogRef<GeoidAddressModalComponent, CivicAddress>>(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  /**
   * The unit has no validator, so a search may go without it; the other three fields are required.
   */
  protected readonly geoIdSearchForm = new FormGroup({
    streetAddress: requiredText(),
    postalCode: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.pattern(postalCode)],
    }),
    city: requiredText(),
    unit: new FormControl('', { nonNullable: true }),
  });
  protected readonly geoIdAddressForm = new FormGroup({
    address: new FormControl<CivicAddress | null>(null, Validators.required),
  });

  protected readonly view = signal<'search' | 'list'>('search');
  protected readonly loading = signal(false);
  protected readonly hasFailed = signal(false);
  protected readonly forceSearchUsed = signal(false);
  protected readonly listData = signal<SelectOption<CivicAddress>[]>([]);
  protected readonly listDataForceSearch = signal<SelectOption<CivicAddress>[]>([]);
  /**
   * A forced answer takes the place of the first list even when it is empty.
   */
  protected readonly shownList = computed(() =>
    this.forceSearchUsed() ? this.listDataForceSearch() : this.listData(),
  );
  /**
   * Undefined until the first change, because valueChanges does not replay the current value.
   * select also turns null into undefined, so that the opener sees one form of no choice.
   */
  protected readonly address = toSignal(this.geoIdAddressForm.controls.address.valueChanges);
  /**
   * On failure the count stays undefined. Without the catch, toSignal would throw the error
   * wherever the signal is read.
   */
  protected readonly numberOfCards = toSignal(this.geoid.getUserCardsLength().pipe(catchError(() => EMPTY)));
  /**
   * Measured once, on creation: a page 519 pixels wide gets no line break, one of 520 does.
   */
  protected readonly translateParam = { linebreak: document.body.clientWidth < 520 ? '' : '<br/>' };

  private readonly results = viewChild<ElementRef<HTMLElement>>('results');
  private running?: Subscription;

  constructor() {
    // The organisation's name prefills the city. Without a name the field is empty, and the
    // required rule then holds the search back.
    inject(Store)
      .select(selectOrganisationName)
      .pipe(takeUntilDestroyed())
      .subscribe((name) => this.geoIdSearchForm.controls.city.setValue(name ?? ''));
  }

  search(): void {
    this.run(
      (search) => this.geoid.searchAddress(search),
      (found) => {
        // This step runs after a successful answer alone, so a failure leaves the view where it
        // was.
        this.listData.set(found);
        this.view.set('list');
      },
    );
  }

  /** Asks once more, also for addresses that the register does not hold. */
  forceSearch(): void {
    this.run(
      (search) => this.geoid.forceSearchAddress(search),
      (found) => {
        this.listDataForceSearch.set(found);
        this.forceSearchUsed.set(true);
      },
    );
  }

  select(): void {
    this.dialog.close(this.address() ?? undefined);
  }

  closeModal(): void {
    this.dialog.close();
  }

  /** A failed search is no empty answer: it changes nothing and may be repeated. */
  private run(
    ask: (search: ReturnType<typeof this.geoIdSearchForm.getRawValue>) => Observable<CivicAddress[]>,
    show: (found: SelectOption<CivicAddress>[]) => void,
  ): void {
    // Comes before the check, so that a refused search shows the messages of fields never entered.
    this.geoIdSearchForm.markAllAsTouched();
    if (this.geoIdSearchForm.invalid) return;
    // The unit added to the results is the one typed when the search began, even if the field
    // changes while the answer is awaited.
    const search = this.geoIdSearchForm.getRawValue();
    this.loading.set(true);
    this.hasFailed.set(false);
    // Drops a search still under way; its late answer could otherwise replace the newer list.
    this.running?.unsubscribe();
    // Takes one answer per search and none once the dialog is destroyed. The destroyRef is passed
    // explicitly because this runs after construction, outside an injection context.
    this.running = ask(search)
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (addresses) => {
          this.loading.set(false);
          show(addresses.map((address) => this.toOption(address, search.unit)));
          // The button that had the focus is gone.
          afterNextRender(() => this.results()?.nativeElement.focus(), { injector: this.injector });
        },
        error: () => {
          this.loading.set(false);
          this.hasFailed.set(true);
        },
      });
  }

  private toOption(address: CivicAddress, typedUnit: string): SelectOption<CivicAddress> {
    // A unit in the record wins over the typed one: with '7' typed, a record without a unit gets
    // '7', and one with '3' keeps it. The copy leaves the service's record unchanged.
    const value = { ...address, unit: address.unit || typedUnit };
    // The label is HTML for the sake of its icon, so the address must be escaped before it is
    // inserted. The empty prefix makes it begin with '7 12 rue' rather than '#7 12 rue'.
    const text = escapeHtml(formatAddress(value, ''));
    return { value, label: `<span class="icon-map" aria-hidden="true"></span> ${text}` };
  }
}
