/*
 * Completes a sign-in by adding the organisation to credentials handed over from the login page.
 * They are taken once on creation; if there are none, the page goes back to the login page.
 * Choosing an organisation makes it the current one in the store, and submitting then deciphers
 * the password and dispatches the login. The state of the running sign-in comes from the shared
 * watcher, which also leads away after an error.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { login } from '@core/store/auth/auth.actions';
import { setOrganisation } from '@core/store/global/global.actions';
import { CitySearchComponent } from '@features/shell';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { watchSignIn } from '../login/sign-in-answers';
import { decipher, TempCredentialsService } from '../login/temp-credentials.service';
import { toOrganisationRecord } from '../organisation-record';

/** The second half of a sign-in on a device that knows no organisation yet. */
@Component({
  selector: 'app-signin',
  imports: [
    CitySearchComponent,
    FloatingCenterHeaderComponent,
    FormErrorComponent,
    LoadingButtonComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './signin.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class SigninComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly tempCredentials = inject(TempCredentialsService).take();
  /**
   * Guards the submission, while the signal below only tells the template whether to complain.
   * Opening the page therefore shows no error, although nothing is chosen yet.
   */
  private hasOrganisationSelected = false;

  protected readonly hasOrganisationSelectedError = signal(false);
  protected readonly loading = watchSignIn({
    errors: 'pages.select-city.errors',
    onError: () => void this.router.navigateByUrl('/'),
  });

  constructor() {
    // Opened or reloaded without having come from the login page, there is nobody to sign in.
    if (!this.tempCredentials)
      void this.router.navigate(['/login'], { queryParamsHandling: 'preserve', replaceUrl: true });
  }

  protected handleCitySelect(organisation: Organisation): void {
    this.hasOrganisationSelected = true;
    this.hasOrganisationSelectedError.set(false);
    this.store.dispatch(setOrganisation({ organisation: toOrganisationRecord(organisation) }));
  }

  protected async signin(): Promise<void> {
    // Pressing without a choice turns the error on and stops below; choosing an organisation turns
    // it off again, and the next press passes.
    this.hasOrganisationSelectedError.set(!this.hasOrganisationSelected);
    if (!this.hasOrganisationSelected || !this.tempCredentials) return;
    const { username } = this.tempCredentials;
    // Deciphered only once the sign-in can go ahead, so the readable password exists no earlier
    // than needed.
    const password = await decipher(this.tempCredentials);
    // Checked after the wait rather than before it: two quick presses can both get as far as
    // deciphering, and a sign-in that has begun by then must not be followed by a second.
    if (!this.loading()) this.store.dispatch(login({ credentials: { username, password } }));
  }
}
