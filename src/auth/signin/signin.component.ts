import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { login } from '@core/store/auth/auth.actions';
import { setOrganisation } from '@core/store/global/global.actions';
import { selectVisibleOrganisations } from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';
import { watchSignIn } from '../login/sign-in-answers';
import { decipher, TempCredentialsService } from '../login/temp-credentials.service';
import { toOrganisationRecord } from '../organisation-record';

/** The second half of a sign-in on a device that knows no organisation yet. */
@Component({
  selector: 'app-signin',
  imports: [FloatingCenterHeaderComponent, RouterLink, TranslatePipe],
  templateUrl: './signin.component.html',
  styleUrl: './signin.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SigninComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly credentials = inject(TempCredentialsService).take();
  protected readonly organisations = this.store.selectSignal(selectVisibleOrganisations);
  protected readonly hasOrganisationSelected = signal(false);
  protected readonly hasOrganisationSelectedError = signal(false);
  protected readonly loading = watchSignIn({
    errors: 'pages.select-city.errors',
    onError: () => void this.router.navigateByUrl('/'),
  });

  constructor() {
    if (!this.credentials) void this.router.navigateByUrl('/login');
  }

  protected handleCitySelect(organisation: Organisation | undefined): void {
    this.hasOrganisationSelected.set(true);
    this.hasOrganisationSelectedError.set(false);
    if (organisation)
      this.store.dispatch(setOrganisation({ organisation: toOrganisationRecord(organisation) }));
  }

  protected async signin(): Promise<void> {
    if (!this.hasOrganisationSelected()) {
      this.hasOrganisationSelectedError.set(true);
      return;
    }
    if (!this.credentials || this.loading()) return;
    const { username } = this.credentials;
    this.store.dispatch(login({ credentials: { username, password: await decipher(this.credentials) } }));
  }
}
