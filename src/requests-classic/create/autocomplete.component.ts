import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { TranslatePipe } from '@ngx-translate/core';

/** A field that narrows a list of options while the citizen types. Only a choice from the list counts. */
@Component({
  selector: 'app-autocomplete',
  imports: [MatAutocompleteModule, ReactiveFormsModule, TranslatePipe],
  template: `
    @if (label()) {
      <label class="control__label" [for]="id">{{ label() }}</label>
    }
    <div class="control__box">
      <input
        #native
        type="text"
        autocomplete="off"
        class="control__field"
        [id]="id"
        [placeholder]="placeholder()"
        [formControl]="field"
        [matAutocomplete]="list"
        [attr.aria-label]="label() ? null : placeholder()"
        (input)="search.set(native.value)"
        (focus)="startOver()"
        (blur)="showChoice()"
      />
      @if (displayClearButton() && content()) {
        <button
          type="button"
          class="nuvik-icon-button icon-close control__buttons"
          [attr.aria-label]="'common.clear' | translate"
          (click)="clear(); native.focus()"
        ></button>
      }
      <mat-autocomplete
        #list
        autoActiveFirstOption
        [displayWith]="toText"
        (optionSelected)="optionsSelected($event.option.value)"
      >
        @for (option of filtered(); track option) {
          <mat-option [value]="option">{{ toText(option) }}</mat-option>
        }
      </mat-autocomplete>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AutocompleteComponent<Option> {
  readonly options = input.required<readonly Option[]>();
  /** The member of an option that is shown and searched; without it the option is a text itself. */
  readonly optionDisplayValue = input<keyof Option>();
  readonly label = input('');
  readonly placeholder = input('');
  readonly displayClearButton = input(true, { transform: booleanAttribute });
  readonly callback = output<Option | null>();

  protected readonly id = crypto.randomUUID();
  /** Holds the text being typed, or the chosen option. */
  protected readonly field = new FormControl<string | Option | null>(null);
  protected readonly content = toSignal(this.field.valueChanges);
  /** New options show all of themselves first. */
  protected readonly search = linkedSignal({ source: this.options, computation: () => '' });
  protected readonly filtered = computed(() => {
    const text = this.search().toLowerCase();
    return this.options().filter((option) => this.toText(option).toLowerCase().includes(text));
  });

  private chosen: Option | null = null;

  protected readonly toText = (content: string | Option | null): string => {
    const member = this.optionDisplayValue();
    const isRecord = typeof content === 'object' && content !== null;
    return String((isRecord && member ? content[member] : content) ?? '');
  };

  protected optionsSelected(option: Option | null): void {
    this.chosen = option;
    this.field.setValue(option);
    this.search.set(this.toText(option));
    this.callback.emit(option);
  }

  protected clear(): void {
    this.optionsSelected(null);
  }

  /** What stands in the field when it is left is what was chosen. */
  protected showChoice(): void {
    if (this.chosen && this.field.value !== this.chosen) this.field.setValue(this.chosen);
  }

  /** Words that found nothing must not keep the list shut when the citizen comes back. */
  protected startOver(): void {
    this.search.set(this.toText(this.chosen));
  }
}
