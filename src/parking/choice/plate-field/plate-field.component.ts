import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { TextControlBase } from '@shared/forms/text-control';
import { cleanPlate } from '../../editions';
import type { Vehicle } from '../../vendor/vendor-records';

/** Takes a plate, typed or of one of the citizen's vehicles. */
@Component({
  selector: 'app-plate-field',
  imports: [MatAutocompleteModule],
  templateUrl: './plate-field.component.html',
  styleUrl: './plate-field.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlateFieldComponent extends TextControlBase {
  readonly label = input.required<string>();
  readonly cars = input<readonly Vehicle[]>([]);

  /** Whoever types a plate has no use for the list. */
  protected readonly isTyping = signal(false);
  protected readonly choices = computed(() =>
    this.isTyping()
      ? []
      : this.cars().map(({ make, model, year, plate }) => ({
          plate: cleanPlate(plate),
          text: `${make} ${model} ${year} ${plate}`,
        })),
  );

  protected type(text: string): void {
    this.isTyping.set(true);
    this.choose(cleanPlate(text));
  }

  protected leave(): void {
    this.isTyping.set(false);
    // The blanks that were typed stay in the field until it is left.
    this.writeValue(this.value() ?? '');
    this.onTouched?.();
  }
}
