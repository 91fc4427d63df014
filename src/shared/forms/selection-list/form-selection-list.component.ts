import {
  type AfterContentInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  input,
} from '@angular/core';
import { InlineHtmlPipe } from '../../pipes/inline-html.pipe';
import { FormControlBase } from '../form-control';
import type { SelectOption } from '../select/select-option';

/** One choice in a short list, whose labels may hold HTML. */
@Component({
  selector: 'app-form-selection-list',
  imports: [InlineHtmlPipe],
  templateUrl: './form-selection-list.component.html',
  styleUrl: './form-selection-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormSelectionListComponent<Value> extends FormControlBase<Value> implements AfterContentInit {
  readonly data = input<readonly SelectOption<Value>[]>([]);
  /** Names the list for those who cannot see its surroundings. */
  readonly label = input('');
  /** Chooses the only entry of a list that starts with one. */
  readonly initSelected = input(false, { transform: booleanAttribute });

  ngAfterContentInit(): void {
    const [only, ...others] = this.data();
    // Outside the redraw that the answer to the form would disturb.
    if (this.initSelected() && only && !others.length) queueMicrotask(() => this.writeValue(only.value));
  }

  /** A value that the form itself writes is reported back too, but a reset form stays untouched. */
  override writeValue(value: Value): void {
    if (value) this.choose(value);
    else super.writeValue(value);
  }
}
