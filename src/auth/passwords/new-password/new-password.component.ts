/*
 * Draws the password screen shared by the pages behind e-mailed links, without knowing which
 * request is sent. The parent passes in the control and the loading state, and gets an event back
 * when the form is submitted. Rules, token and dispatch stay with the parent.
 */
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FloatingCenterHeaderComponent } from '../../header/floating-center-header.component';
import { PasswordFieldComponent } from '../../password-field/password-field.component';
import { PasswordRequirementsComponent } from '../requirements/password-requirements.component';

/** The screen on which an e-mailed link lets the citizen choose a new password. */
@Component({
  selector: 'app-new-password',
  imports: [
    FloatingCenterHeaderComponent,
    LoadingButtonComponent,
    PasswordFieldComponent,
    PasswordRequirementsComponent,
    TranslatePipe,
  ],
  templateUrl: './new-password.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class NewPasswordComponent {
  readonly password = input.required<FormControl<string>>();
  readonly loading = input(false);
  readonly submitted = output();

  protected readonly showPasswordRequirements = signal(false);

  /**
   * Stops the browser's own submission, which would reload the page. Validity is not checked here:
   * the parents pass the event on to the shared sender, which holds back an invalid password.
   */
  protected submit(event: Event): void {
    event.preventDefault();
    this.submitted.emit();
  }
}
