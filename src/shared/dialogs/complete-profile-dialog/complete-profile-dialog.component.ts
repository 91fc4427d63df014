/*
 * Collects sex, birth date and address in a form, prefilled from the stored profile, and saves
 * them through the store. `save` sends one update action and waits for its success or error
 * action. Either answer closes this dialog first and then opens a message; after a success,
 * closing that message leads to the consultations. `loading` guards the time between sending and
 * the answer.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatDialogRef } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { ActionSender } from '@core/store/action-sender';
import { updateProfile, updateProfileError, updateProfileSuccess } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import { type PostalAddress, Sex } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AddressAutocompleteComponent } from '@shared/forms/address-autocomplete/address-autocomplete.component';
import { fromStoredDay, toStoredDay, validateDateIsInPast } from '@shared/forms/date/birth-date';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { filter, map, take } from 'rxjs';
import { DialogTitleComponent } from '../dialog-title/dialog-title.component';
import { DialogsService } from '../dialogs.service';
import { DialogSeverity } from '../informational-dialog/informational-dialog.component';

/** Asks for what an outside platform must know of the citizen, and keeps it in the profile. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'complete-profile-dialog',
  imports: [
    AddressAutocompleteComponent,
    DialogTitleComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormSelectComponent,
    LoadingButtonComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './complete-profile-dialog.component.html',
  styleUrl: './complete-profile-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompleteProfileDialogComponent {
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly router = inject(Router);
  private readonly dialogs = inject(DialogsService);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Read when saving, for the addresses that the form does not show; the prefilling below has its
   * own subscription.
   */
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly confirmButton = viewChild(LoadingButtonComponent);

  protected readonly maxDate = new Date();
  protected readonly loading = signal(false);
  /**
   * `stream` emits again when the language changes, so the labels follow it. Until its first
   * emission the signal is undefined.
   */
  protected readonly sexOptions = toSignal(
    this.translate.stream(['pages.profile.male', 'pages.profile.female']).pipe(
      map((texts) => [
        { value: Sex.Male, label: texts['pages.profile.male'] },
        { value: Sex.Female, label: texts['pages.profile.female'] },
      ]),
    ),
  );

  /**
   * Null means not answered yet, which `Validators.required` rejects, so an incomplete profile
   * leaves the form invalid until the gaps are filled.
   */
  protected readonly form = new FormGroup({
    sex: new FormControl<Sex | null>(null, Validators.required),
    birthDate: new FormControl<Date | null>(null, [Validators.required, validateDateIsInPast]),
    address: new FormControl<PostalAddress | null>(null, Validators.required),
  });
  protected readonly controls = this.form.controls;

  /**
   * Waits for a profile if none is loaded yet. A missing sex, birth date or first address becomes
   * null, so an empty address list is no special case. `takeUntilDestroyed` needs no argument here
   * because a constructor runs in an injection context.
   */
  constructor() {
    // Only once: a profile that is loaded again must not replace what the citizen has entered.
    this.store
      .select(selectProfile)
      .pipe(filter(Boolean), take(1), takeUntilDestroyed())
      .subscribe(({ sex = null, birthDate, addresses: [address = null] }) =>
        this.form.reset({ sex, birthDate: birthDate ? fromStoredDay(birthDate) : null, address }),
      );
  }

  protected save(): void {
    // A second click while the update is on its way must not send it twice. Nothing sets `loading`
    // back, since both answers close the dialog.
    if (this.loading()) return;
    this.confirmButton()?.focus();
    this.form.markAllAsTouched();
    const { sex, birthDate, address } = this.form.getRawValue();
    // The null checks also serve the compiler: a valid form does not narrow the nullable types of
    // its values.
    if (!this.form.valid || !sex || !birthDate || !address) return;

    this.loading.set(true);
    // The form edits just the first address, but the payload carries the whole list, so the others
    // must be sent along or they would be missing from it. With A, B and C stored and D entered,
    // it is D, B, C.
    const otherAddresses = this.profile()?.addresses.slice(1) ?? [];
    const change = updateProfile({
      payload: { sex, birthDate: toStoredDay(birthDate), addresses: [address, ...otherAddresses] },
    });
    // If the dialog is destroyed before the answer arrives, the subscription ends and neither
    // message appears.
    this.sender
      .send(change, updateProfileSuccess, updateProfileError)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ type }) => {
        this.close();
        if (type === updateProfileSuccess.type) this.confirmSuccess();
        else this.showFailure();
      });
  }

  protected close(): void {
    this.dialogRef.close();
  }

  /**
   * The navigation waits until the message is closed. This subscription is deliberately free of
   * `destroyRef`: the dialog is already closing, and its end must not cancel the navigation.
   */
  private confirmSuccess(): void {
    this.dialogs
      .inform({
        title: this.translate.instant('common.success'),
        body: this.translate.instant('common.complete-profile-dialog.saveSuccess'),
      })
      .subscribe(() => void this.router.navigateByUrl('/consultations'));
  }

  /**
   * The form goes away with the closed dialog, so what was entered is not kept for another try.
   */
  private showFailure(): void {
    this.dialogs
      .inform({
        title: this.translate.instant('common.errors.somethingWentWrong'),
        body: this.translate.instant('common.complete-profile-dialog.saveError'),
        errorSeverity: DialogSeverity.Warning,
      })
      .subscribe();
  }
}
