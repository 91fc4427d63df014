/*
 * Passes each input event of a search box straight on to `searchTerm`, without a delay.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { TranslatePipe } from '@ngx-translate/core';

/** A search box whose every keystroke counts. */
@Component({
  selector: 'app-search-field',
  imports: [MatProgressSpinner, TranslatePipe],
  template: `
    <span class="control__search icon-search" aria-hidden="true"></span>
    <input
      #field
      type="search"
      class="control__field"
      autocomplete="off"
      [placeholder]="placeholder() | translate"
      [attr.aria-label]="label() || placeholder() | translate"
      [value]="searchTerm()"
      (input)="searchTerm.set(field.value)"
    />
    @if (isBusy()) {
      <mat-spinner diameter="20" aria-hidden="true" [attr.tabindex]="null" />
    }
  `,
  styleUrl: './search-field.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchFieldComponent {
  /**
   * Bound both ways: typing sets it, and a value set by the parent appears in the box.
   */
  readonly searchTerm = model('');
  /**
   * A translation key, like `label`; the template translates whichever of the two it uses as the
   * spoken name.
   */
  readonly placeholder = input.required<string>();
  /** Says more than the placeholder where that is needed. */
  readonly label = input('');
  /**
   * Shows a spinner only; the box still takes input.
   */
  readonly isBusy = input(false);
}
