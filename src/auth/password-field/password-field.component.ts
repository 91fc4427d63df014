/*
 * Wraps the shared form input for passwords and adds a button that switches the text between
 * hidden and readable. The parent owns the form control and its validators; the component itself
 * keeps nothing but whether the text is shown. A click on the button flips that flag, and the
 * template derives the input type, the icon and the translated label from it together. Error
 * elements given by the parent are passed through to the inner input.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FormInputComponent } from '@shared/forms/input/form-input.component';

/** A password input whose end button shows what was typed. */
@Component({
  selector: 'app-password-field',
  imports: [FormInputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <app-form-input
      [formControl]="control()"
      [type]="showPassword() ? 'text' : 'password'"
      [label]="label()"
      [autocompleteLabel]="autocomplete()"
      [describedById]="describedById()"
      [disableMessages]="disableMessages()"
      [validation]="validation()"
      [appendButtonIcon]="showPassword() ? 'icon-view-off' : 'icon-view'"
      [appendButtonLabel]="
        (showPassword() ? 'common.fields.hidePassword' : 'common.fields.showPassword') | translate
      "
      (buttonIconClick)="toggleShowPassword()"
    >
      <ng-content select="app-form-error" ngProjectAs="app-form-error" />
    </app-form-input>
  `,
  // Without messages, no room is kept for them.
  styles: 'app-form-input { min-height: 0; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordFieldComponent {
  readonly control = input.required<FormControl<string>>();
  readonly label = input('');
  readonly autocomplete = input<'current-password' | 'new-password'>('new-password');
  readonly describedById = input<string>();
  readonly disableMessages = input(true);
  readonly validation = input(true);

  /**
   * Starts hidden and belongs to this instance, so a password and its confirmation are shown or
   * hidden independently.
   */
  protected readonly showPassword = signal(false);

  protected toggleShowPassword(): void {
    this.showPassword.update((shown) => !shown);
  }
}
