/*
 * Collects the citizen's choices for one offer and sends them to the basket as a single line. The
 * university asks for ticked vehicles, a period and accepted terms, while the other organisations
 * ask for one vehicle and at least one option. Once these are complete, the documents are gathered
 * in a second dialog if the offer wants any, and then the line is sent. The dialog closes only
 * when the basket has accepted it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialog, MatDialogRef } from '@angular/material/dialog';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { environment } from '@environments';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { FormRadioComponent } from '@shared/forms/radio/form-radio.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { filter, finalize, switchMap, tap } from 'rxjs';
import { type NewPermitOffer, type RequiredDocument, university, type ValidDates } from '../permit-records';
import { toggleTick, vehicleLimit, vehicleText } from '../permit-rules';
import { NewPermitService } from '../services/new-permit.service';
import { PermitBasketService } from '../services/permit-basket.service';
import { VehiculeService } from '../services/vehicule.service';
import {
  type VehicleDialogData,
  type VehicleDialogResult,
  VehicleView,
  VehiculeModalComponent,
} from '../vehicles/dialogs/vehicule-modal.component';
import { AttachmentSectionComponent } from './attachment-section.component';

/** How long a period lasts, in the university's words. */
const validityOf = (period: string, dates: ValidDates | undefined): string => {
  // A month and a week run from the day of purchase and need no dates; a quarter and a year take
  // theirs from the offer. A period of another name gets an empty text.
  if (period === 'Mensuel') return "30 jours à la date d'achat";
  if (period === 'Hebdomadaire') return "7 jours à la date d'achat";
  if (period === 'Trimestriel') return `du ${dates?.trimesterStartDate} au ${dates?.trimesterEndDate}`;
  return period === 'Annuel' ? `du ${dates?.dateStart} au ${dates?.dateEnd}` : '';
};

/** Makes a line of the basket out of an offer: its vehicles, its options or period, its documents. */
@Component({
  selector: 'app-dialog-select-new-permit',
  imports: [
    DialogTitleComponent,
    FormCheckboxComponent,
    FormRadioComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    LoadStateComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './dialog-select-new-permit.component.html',
  styleUrl: './dialog-select-new-permit.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogSelectNewPermitComponent {
  private readonly dialogRef = inject<MatDialogRef<DialogSelectNewPermitComponent>>(MatDialogRef);
  private readonly dialog = inject(MatDialog);
  private readonly basket = inject(PermitBasketService);
  private readonly vehicules = inject(VehiculeService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly userID = inject(NewPermitService).getNuvikID();

  protected readonly offer = inject<NewPermitOffer>(MAT_DIALOG_DATA);
  protected readonly isQora = this.basket.organisation === university;
  protected readonly rulesUrl = environment.PARKING_RULES_URL_QORA;
  protected readonly vehicleText = vehicleText;

  /**
   * Must stand after the offer, which getPeriods reads, and before the form, which starts with the
   * last of these periods. Field initialisers run from top to bottom.
   */
  protected readonly periods = this.getPeriods();
  protected readonly form = new FormGroup({
    car: new FormControl('', { nonNullable: true }),
    period: new FormControl(this.periods.at(-1)?.name ?? '', { nonNullable: true }),
    terms: new FormControl(false, { nonNullable: true }),
  });
  /**
   * The form as a signal, so that checkForErrors follows it. valueChanges emits nothing until
   * something changes, hence the initial value.
   */
  private readonly chosen = toSignal(this.form.valueChanges, { initialValue: this.form.value });

  protected readonly loaded = rxResource({
    stream: () =>
      this.vehicules.getVehicules(this.userID).pipe(
        tap((vehicles) => {
          // Runs after each load, so a reload also selects the last vehicle of the new list. The
          // form holds the vehicle's text and not the vehicle itself. A citizen without vehicles
          // is led straight to adding one.
          const last = vehicles.at(-1);
          if (last) this.form.controls.car.setValue(vehicleText(last));
          else this.changeStyle();
        }),
      ),
  });
  protected readonly cars = computed(() => (this.loaded.hasValue() ? this.loaded.value() : []));

  /** Positions of the ticked vehicles, the earliest tick first. */
  protected readonly checkListArray = signal<readonly number[]>([]);
  /**
   * Used outside the university, where an offer may be bought with several options at once.
   */
  protected readonly optionChecked = signal<readonly string[]>([]);
  protected readonly isAdding = signal(false);
  /**
   * True while something is still missing. Of the form, only the period and the terms count at the
   * university, and only the car elsewhere.
   */
  protected readonly checkForErrors = computed(() => {
    const { car, period, terms } = this.chosen();
    return this.isQora
      ? !this.checkListArray().length || !period || !terms
      : !car || !this.optionChecked().length;
  });

  protected cancelClick(): void {
    this.dialogRef.close();
  }

  /**
   * The offer's name decides how many vehicles may be ticked, and toggleTick gets that limit along
   * with the position.
   */
  protected toggleCarOption(position: number): void {
    this.checkListArray.update((ticked) => toggleTick(ticked, position, vehicleLimit(this.offer.name)));
  }

  /**
   * Builds a new array each time, since a signal ignores a change within the same one. From A and
   * B, a click on A leaves B, and another click gives B and A.
   */
  protected toggleOption(option: string): void {
    this.optionChecked.update((options) =>
      options.includes(option) ? options.filter((other) => other !== option) : [...options, option],
    );
  }

  /** Adds a vehicle to the citizen's. */
  protected changeStyle(): void {
    // Only a closing with the event 'Save' goes on to the request. The new vehicle's order is the
    // count of those already loaded: with two of them, at 0 and 1, it gets 2.
    this.dialog
      .open<VehiculeModalComponent, VehicleDialogData, VehicleDialogResult>(VehiculeModalComponent, {
        panelClass: 'dialog-fills-phone',
        data: { value: VehicleView.Add },
      })
      .afterClosed()
      .pipe(
        filter((result) => result?.event === 'Save'),
        switchMap(({ data: { make, model, year, plate } }) =>
          this.vehicules.addVehicule({ make, model, year, plate, order: this.cars().length, favorite: 0 }),
        ),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        // Reads the whole list again, which also selects the last vehicle in the form.
        next: () => this.loaded.reload(),
        error: (failure: unknown) => this.messages.failure(failure),
      });
  }

  /**
   * Does nothing while a line is on its way or a choice is missing. An offer without forms goes to
   * the basket at once, with null for its files; otherwise the second dialog must close with files
   * first, and cancelling it leaves this dialog open as it was.
   */
  protected addPermit(): void {
    if (this.isAdding() || this.checkForErrors()) return;
    const { forms } = this.offer;
    if (!forms) return this.addToBasket(null);
    this.dialog
      .open<AttachmentSectionComponent, RequiredDocument[], File[]>(AttachmentSectionComponent, {
        panelClass: 'dialog-fills-phone',
        data: forms,
      })
      .afterClosed()
      .pipe(filter((files) => files !== undefined))
      .subscribe((files) => this.addToBasket(files));
  }

  private addToBasket(files: File[] | null): void {
    const { name, fPrix: price, PromoID } = this.offer;
    const { car, period } = this.form.getRawValue();
    // The university gets the ticked vehicles whole, as JSON and in the order of ticking: ticks at
    // 2 and then 0 give the third vehicle before the first. The others get the text of the one
    // chosen car.
    const plate = this.isQora
      ? JSON.stringify(this.checkListArray().map((position) => this.cars()[position]))
      : car;
    // One period as a string for the university, a list of options for the others; the spread
    // makes a copy that is no longer readonly.
    const options = this.isQora ? period : [...this.optionChecked()];
    // Set before the request starts, so that a second click is turned away by addPermit. The
    // finalize below resets it after success, failure or an early end alike.
    this.isAdding.set(true);
    this.basket
      .addToBasket({ name, price, PromoID, plate, options, files })
      .pipe(
        finalize(() => this.isAdding.set(false)),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        next: () => this.dialogRef.close(),
        // The dialog stays open with its choices intact, so the citizen can try again.
        error: (failure: unknown) => this.messages.failure(failure),
      });
  }

  /** Whoever renews at the university does so for a year. */
  private getPeriods() {
    // A reservation or an eligibility of 1 leaves 'Annuel' as the only period; otherwise the
    // offer's own options are listed. With 'Mensuel' and 'Annuel' among them in that order, the
    // form starts on 'Annuel'. The price is looked up by the period's name and is undefined where
    // the offer has none.
    const { Eligible, canReserve, options, validDates, fPrixQora } = this.offer;
    return (canReserve || Eligible === 1 ? ['Annuel'] : options).map((name) => ({
      name,
      validity: validityOf(name, validDates),
      price: fPrixQora?.[name],
    }));
  }
}
