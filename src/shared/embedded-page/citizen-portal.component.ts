import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WINDOW } from '@core/services/window';
import { selectLanguage } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { filter, retry, Subject, switchMap, take, tap } from 'rxjs';
import { streetOf } from '@shared/forms/format-address';
import { EmbeddedPageComponent } from './embedded-page.component';
import { portalAddress } from './portal-address';

/** A town's own portal, in the citizen's language. Each page that it loads is told who the citizen is. */
@Component({
  selector: 'app-citizen-portal',
  imports: [EmbeddedPageComponent],
  template: ` <app-embedded-page [address]="address()" [title]="title()" (loaded)="loaded.next($event)" /> `,
  styles: `
    :host {
      display: block;
      height: calc(100dvh - 100px);
      padding-bottom: var(--safe-bottom);
    }

    app-embedded-page {
      height: 100%;
    }

    @media (max-width: 519px) {
      :host {
        height: calc(100dvh - 160px);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  // A title written as plain attribute would else pop up as a browser tooltip.
  host: { '[attr.title]': 'null' },
})
export class CitizenPortalComponent {
  readonly url = input<string>();
  readonly title = input.required<string>();

  private readonly window = inject(WINDOW);
  private readonly store = inject(Store);
  private readonly language = this.store.selectSignal(selectLanguage);

  /** Changes with the address only, since the portal loads anew with each change. */
  protected readonly address = computed(() => portalAddress(this.url(), this.language()));
  protected readonly loaded = new Subject<Window | null>();

  constructor() {
    const profile = this.store.select(selectProfile).pipe(filter(Boolean), take(1));
    this.loaded
      .pipe(
        // The other window stays out of the stream, which would look into it and may not.
        switchMap((portal) =>
          profile.pipe(
            tap((citizen) => this.introduce(citizen, portal)),
            retry({ delay: 100 }),
          ),
        ),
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
        FullAdress: home && streetOf(home),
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
