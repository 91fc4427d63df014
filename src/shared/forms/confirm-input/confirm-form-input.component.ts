import { booleanAttribute, ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FormInputComponent } from '../input/form-input.component';
import { HelpPopoverComponent } from '../input/help-popover.component';

/** The text field with an icon that puts a previous value back. */
@Component({
  selector: 'app-confirm-form-input',
  imports: [HelpPopoverComponent, TranslatePipe],
  templateUrl: '../input/form-input.component.html',
  styleUrl: '../input/form-input.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmFormInputComponent extends FormInputComponent {
  /** A stored value must come back by the icon, not by the browser's autofill. */
  protected override readonly autocomplete = signal(undefined);
  readonly changeInput = input(false, { transform: booleanAttribute });
  readonly previousInput = input<string>();

  protected override readonly undo?: FormInputComponent['undo'] = {
    shown: this.changeInput,
    run: () => this.clearInput(),
  };

  protected clearInput(): void {
    this.valueChange(this.previousInput() ?? '');
    // The icon is about to go, and the keyboard focus with it.
    this.native()?.nativeElement.focus();
  }
}
