/*
 * Offers options as checkboxes or as radios, and reports the choice when the citizen applies or
 * resets it. The options come from the dialog's data or from a bound input. Ticks are kept in
 * selectedValues, apart from the options, while radios write to onlyChoice, which an effect fills
 * from selectedValues. Both buttons emit their result before closed, so the opener has the answer
 * by the time it closes.
 */
import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent } from '../forms/checkbox/form-checkbox.component';
import { FormRadioComponent } from '../forms/radio/form-radio.component';

interface FilterSelectOption {
  value: string;
  label: string;
  selected: boolean;
}

export interface FilterSelectData {
  title: string;
  options: FilterSelectOption[];
  multiSelect: boolean;
}

const none: FilterSelectData = { title: '', options: [], multiSelect: true };

/** Options to tick, in a dialog or a sheet; whoever opens it hears of them on Apply or Reset only. */
@Component({
  selector: 'app-filter-select',
  imports: [FormCheckboxComponent, FormRadioComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <h2 class="title" [id]="titleId">{{ data().title }}</h2>
    <ul class="options" [attr.aria-labelledby]="titleId">
      @for (option of data().options; track option.value) {
        <li>
          @if (data().multiSelect) {
            <app-form-checkbox
              disableMessages
              [isChecked]="isSelected(option)"
              (change)="toggleOption(option)"
              >{{ option.label }}</app-form-checkbox
            >
          } @else {
            <app-form-radio [enableMessages]="false" [formControl]="onlyChoice" [val]="option.value">{{
              option.label
            }}</app-form-radio>
          }
        </li>
      }
    </ul>
    <div class="actions">
      <button type="button" class="nuvik-button" (click)="applySelection()">
        {{ 'common.apply' | translate }}
      </button>
      <button type="button" class="nuvik-button nuvik-button--blue-inversed" (click)="resetSelection()">
        {{ 'common.reset' | translate }}
      </button>
    </div>
  `,
  styleUrl: './filter-select.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterSelectComponent {
  /**
   * The injected data is only the initial value: an input bound by a parent replaces it, and with
   * neither the list is empty.
   */
  readonly data = input(inject<FilterSelectData>(MAT_DIALOG_DATA, { optional: true }) ?? none);
  readonly selectionApplied = output<string[]>();
  readonly selectionReset = output();
  readonly closed = output();

  protected readonly titleId = crypto.randomUUID();
  /**
   * New data starts the selection afresh from the selected flags, and ticks not yet applied are
   * lost.
   */
  private readonly selectedValues = linkedSignal(() =>
    this.data()
      .options.filter(({ selected }) => selected)
      .map(({ value }) => value),
  );

  /** Where one choice excludes the others. */
  protected readonly onlyChoice = new FormControl('', { nonNullable: true });

  constructor() {
    // Radios take the first selected value only. A click on one does not flow back into
    // selectedValues.
    effect(() => this.onlyChoice.setValue(this.selectedValues()[0] ?? ''));
  }

  protected isSelected({ value }: FilterSelectOption): boolean {
    return this.selectedValues().includes(value);
  }

  protected toggleOption({ value }: FilterSelectOption): void {
    // Builds a new array each time, since a signal notifies nobody when it is set to the same
    // reference.
    this.selectedValues.update((values) =>
      values.includes(value) ? values.filter((other) => other !== value) : [...values, value],
    );
  }

  protected applySelection(): void {
    const { value } = this.onlyChoice;
    const isSingle = !this.data().multiSelect;
    // filter(Boolean) turns a blank choice into [], so that no choice is not reported as a value.
    this.selectionApplied.emit(isSingle ? [value].filter(Boolean) : this.selectedValues());
    this.closed.emit();
  }

  protected resetSelection(): void {
    // Even if the selection was empty already, this new array runs the effect that clears a radio
    // picked meanwhile.
    this.selectedValues.set([]);
    this.selectionReset.emit();
    this.closed.emit();
  }
}
