import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { logout } from '@core/store/auth/auth.actions';
import { Store } from '@ngrx/store';

/** Ends the sign-in; whatever the address brings reaches the login page. */
@Component({ selector: 'app-logout', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class LogoutComponent {
  constructor() {
    inject(Store).dispatch(logout());
    // Left in the history, this address would end the next sign-in when the citizen goes back.
    void inject(Router).navigate(['/login'], { queryParamsHandling: 'preserve', replaceUrl: true });
  }
}
