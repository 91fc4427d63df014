import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { logout } from '@core/store/auth/auth.actions';
import { Store } from '@ngrx/store';

/** Ends the sign-in; whatever the address brings reaches the login page. */
@Component({ selector: 'app-logout', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class LogoutComponent {
  constructor() {
    inject(Store).dispatch(logout());
    void inject(Router).navigate(['/login'], { queryParamsHandling: 'preserve' });
  }
}
