/*
 * Keeps an inner form control beside the date that the outer form binds. writeValue hands the
 * form's date to both the base class and the inner control, and an effect carries the disabled
 * state over. The date adapter and calendar labels are provided on the component itself.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, effect, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatDatepickerIntl, MatDatepickerModule } from '@angular/material/datepicker';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FormControlBase } from '../form-control';
import { provideAppDates } from './app-date-adapter';
import { DatepickerLabels } from './datepicker-labels';

const digit = /\d/;

@Component({
  selector: 'app-form-datepicker',
  imports: [MaskitoDirective, MatDatepickerModule, ReactiveFormsModule, TranslatePipe],
  templateUrl: './form-datepicker.component.html',
  styleUrl: './form-datepicker.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [provideAppDates(), { provide: MatDatepickerIntl, useClass: DatepickerLabels }],
})
export class FormDatepickerComponent extends FormControlBase<Date | null> {
  readonly label = input('');
  readonly placeholder = input<string>();
  readonly type = input('text');
  readonly validation = input(true, { transform: booleanAttribute });
  /** The latest day the calendar offers; a typed one may lie after it. */
  readonly max = input<Date | null>();

  /**
   * Typing 19800517 gives 1980/05/17. The mask restricts characters alone, so 1980/99/99 fits it
   * too.
   */
  protected readonly mask: MaskitoOptions = {
    mask: [digit, digit, digit, digit, '/', digit, digit, '/', digit, digit],
  };
  /** Drives the field alone, so that text which is no date stays as typed while the form holds none. */
  protected readonly field = new FormControl<Date | null>(null);

  constructor() {
    super();
    // Either the disabled input or the form can disable the field; it is enabled again once
    // neither does.
    effect(() => (this.isDisabled() ? this.field.disable() : this.field.enable()));
  }

  /**
   * The base class knows nothing of the inner control, so without the second step a date set by
   * the form would not reach it.
   */
  override writeValue(value: Date | null): void {
    super.writeValue(value);
    this.field.setValue(value);
  }
}
