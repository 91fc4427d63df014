import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, type ValidatorFn, Validators } from '@angular/forms';
import type { CivicAddress } from '@models';
import { AddressAutocompleteComponent } from '@shared/forms/address-autocomplete/address-autocomplete.component';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { ConfirmFormInputComponent } from '@shared/forms/confirm-input/confirm-form-input.component';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormGeoidAddressComponent } from '@shared/forms/geoid-address/form-geoid-address.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { PhoneMaskDirective } from '@shared/forms/phone-mask/phone-mask.directive';
import { FormRadioComponent } from '@shared/forms/radio/form-radio.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { FormSelectionListComponent } from '@shared/forms/selection-list/form-selection-list.component';
import { FormTextareaComponent } from '@shared/forms/textarea/form-textarea.component';

const address: CivicAddress = {
  unit: '4',
  number: '1250',
  street: 'rue Notre-Dame-de-Bonsecours Ouest',
  city: 'Saint-Louis-de-Gonzague-du-Cap-Tourmente',
  province: 'QC',
  postCode: 'G0A 3S0',
};

const createForm = (filled: boolean) => {
  const control = <Value>(value: Value, ...validators: ValidatorFn[]) =>
    new FormControl<Value | null>(filled ? value : null, [Validators.required, ...validators]);
  return new FormGroup({
    text: control('Marie-Ève Beauchemin-Desrosiers'),
    email: control('marie-eve@example.com'),
    phone: control('4185550123'),
    expiry: new FormControl(filled ? '12/29' : null),
    area: control('north'),
    date: control(new Date(1990, 4, 7)),
    terms: control(true),
    sex: control('female'),
    found: control(2),
    story: control('Deux mots  de\nplus', Validators.maxLength(40)),
    address: control(address),
    home: control(address),
  });
};

/** The form controls: empty, filled, disabled and with errors. Focus, calendar and lists are one tap away. */
@Component({
  selector: 'app-kit-forms',
  imports: [
    AddressAutocompleteComponent,
    ConfirmFormInputComponent,
    FormCheckboxComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormGeoidAddressComponent,
    FormInputComponent,
    FormRadioComponent,
    FormSelectComponent,
    FormSelectionListComponent,
    FormTextareaComponent,
    PhoneMaskDirective,
    ReactiveFormsModule,
  ],
  templateUrl: './kit-forms.component.html',
  styleUrl: './kit-forms.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KitFormsComponent {
  protected readonly states = [
    { name: 'Empty', form: createForm(false) },
    { name: 'Filled', form: createForm(true) },
    { name: 'Disabled', form: createForm(true) },
    { name: 'Error', form: createForm(false) },
  ];
  protected readonly areas = [
    { value: 'north', label: 'Secteur Nord' },
    { value: 'centre', label: 'Centre' },
    { value: 'south', label: 'Secteur Sud, Vieux-Port et Île-aux-Coudres' },
    ...Array.from({ length: 12 }, (_, index) => ({ value: `zone-${index}`, label: `Zone ${index + 1}` })),
  ];
  protected readonly found = [
    { value: 1, label: '<b>12</b> rue Principale' },
    { value: 2, label: '14 rue Principale' },
    { value: 3, label: '16 rue Principale' },
  ];
  protected readonly expiry = { mask: [/\d/, /\d/, '/', /\d/, /\d/] };
  protected readonly today = new Date();
  protected readonly passwordShown = signal(false);
  protected readonly followed = signal(false);

  constructor() {
    const [, , disabled, error] = this.states;
    disabled.form.disable();
    error.form.markAllAsTouched();
  }

  protected follow(change: boolean | Event): void {
    this.followed.set(isTicked(change));
  }
}
