/*
 * Wraps a native search input and keeps its text in a two-way model. Typing writes the model, and
 * a parent that sets the model changes the field. The text goes out as typed, without trimming or
 * delay.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A search box whose every keystroke counts. */
@Component({
  selector: 'app-request-search',
  imports: [TranslatePipe],
  template: `
    <span class="icon-search" aria-hidden="true"></span>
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
  `,
  styleUrl: './request-search.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestSearchComponent {
  /**
   * A parent can bind this both ways, which also lets it clear the field.
   */
  readonly searchTerm = model('');
  readonly placeholder = input('user-requests.mobile-list.search-placeholder');
  /** Says more than the placeholder where that is needed. */
  readonly label = input('');
}
