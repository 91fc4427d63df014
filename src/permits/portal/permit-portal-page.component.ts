import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WINDOW } from '@core/services/window';
import { selectLanguage, selectPgPermit } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EmbeddedPageComponent } from '@shared/embedded-page/embedded-page.component';
import { filter, Subject, switchMap, take, tap } from 'rxjs';
import { portalAddress } from '../permit-rules';

/** The outside portal where some organisations sell their permits. It is told who the citizen is. */
@Component({
  selector: 'app-permit-portal-page',
  imports: [EmbeddedPageComponent, TranslatePipe],
  template: `
    <app-embedded-page
      [address]="address()"
      [title]="'user-permit.permit' | translate"
      (loaded)="loaded.next($event)"
    />
  `,
  styleUrl: './permit-portal-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitPortalPageComponent {
  private readonly store = inject(Store);
  private readonly window = inject(WINDOW);
  private readonly portal = this.store.selectSignal(selectPgPermit);
  private readonly language = this.store.selectSignal(selectLanguage);

  /** Changes with the address only, since the portal loads anew with each change. */
  protected readonly address = computed(() => portalAddress(this.portal()?.url, this.language()));
  protected readonly loaded = new Subject<Window | null>();

  constructor() {
    const profile = this.store.select(selectProfile).pipe(filter(Boolean), take(1));
    this.loaded
      .pipe(
        // The other window stays out of the stream, which would look into it and may not.
        switchMap((portal) => profile.pipe(tap((citizen) => this.introduce(citizen, portal)))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  private introduce(citizen: UserProfile, portal: Window | null): void {
    portal?.postMessage(this.describe(citizen), new URL(this.address() ?? '').origin);
  }

  private describe({ email, firstName, lastName, phone, addresses }: UserProfile) {
    const [home] = addresses;
    const { origin, pathname } = this.window.location;
    return {
      User: {
        Email: email,
        FirstName: firstName,
        LastName: lastName,
        FullAdress: home?.streetName,
        PhoneNumber: phone,
        NoCivic: home?.number,
        NoApp: home?.unit,
        PostalCode: home?.postCode,
        City: home?.city,
        IsResident: false,
      },
      IsFromTamsel: true,
      OriginFullURL: origin + pathname,
    };
  }
}
