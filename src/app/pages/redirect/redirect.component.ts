import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { WINDOW } from '@core/services/window';
import { privateSettings } from '@environments';

/** Tries the phone app for a link that a phone's web browser opened, then the app's page in the store. */
@Component({
  selector: 'app-redirect',
  template: '<p role="status">Redirecting to NUVIK app...</p>',
  styles: ':host { display: grid; place-content: center; min-height: 100vh; padding: 24px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RedirectComponent {
  constructor() {
    const { location, navigator } = inject(WINDOW);
    const path = inject(ActivatedRoute).snapshot.paramMap.get('path') ?? 'home';
    location.href = `nuvik://${path}`;

    const { androidLink, iosLink } = privateSettings;
    const store = setTimeout(
      () => (location.href = /android/i.test(navigator.userAgent) ? androidLink : iosLink),
      1500,
    );
    inject(DestroyRef).onDestroy(() => clearTimeout(store));
  }
}
