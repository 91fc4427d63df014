import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AuthService } from '@core/services/auth/auth.service';
import { captureHandOff, handOffAddress } from '@core/services/auth/hand-off';
import { Sessions } from '@core/services/auth/session';
import { SignInRenewal } from '@core/services/auth/sign-in-renewal';
import { SignInStorage } from '@core/services/auth/sign-in-storage';
import { MessageService } from '@core/services/message/message.service';
import { environment, privateSettings } from '@environments';
import type { AuthInfo } from '@models';
import { Actions, EffectSources, EffectsRunner, provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { of } from 'rxjs';
import { metaReducers, reducers } from '../app.state';
import { login, logout, refresh, startSwitchOrganisationAction } from './auth.actions';
import { AuthEffects } from './auth.effects';
import { selectAuthOrg, selectAuthSub } from './auth.selectors';

const hostOf = (town: string) =>
  `${environment.production ? 'https' : 'http'}://${town}.${privateSettings.platformHosts[0]}`;
let issued = 0;
const signInOf = (sub: string, org: string, exp = 4_000_000_000): AuthInfo => ({
  exp,
  iat: Math.floor(Date.now() / 1000),
  sub,
  org,
  accessToken: `${++issued}`,
  refreshToken: `${sub} ${org}`,
});

/** A page with the whole sign-in of its own; all of them share the browser's storage. */
const openTab = () => {
  const injector = createEnvironmentInjector(
    [
      provideStore(reducers, { metaReducers }),
      [Actions, EffectSources, EffectsRunner, Sessions, SignInRenewal, SignInStorage],
      {
        provide: AuthService,
        useFactory: (store: Store) => ({
          login: (name: string) => of(signInOf(name, 'LORIMONT')),
          refresh: (token: string) => of(signInOf(...(token.split(' ') as [string, string]))),
          changeOrganisation: ({ tag = '' }) =>
            of({ ...signInOf(store.selectSignal(selectAuthSub)() ?? '', tag), url: hostOf('lorimont') }),
        }),
        deps: [Store],
      },
      provideEffects(AuthEffects),
    ],
    TestBed.inject(EnvironmentInjector),
  );
  const store = injector.get(Store);
  return {
    signIn: (username: string) => store.dispatch(login({ credentials: { username, password: '' } })),
    renew: () => store.dispatch(refresh()),
    changeTown: (tag: string) => store.dispatch(startSwitchOrganisationAction({ organisation: { tag } })),
    signOut: () => store.dispatch(logout()),
    citizen: () => {
      const [sub, org] = [store.selectSignal(selectAuthSub)(), store.selectSignal(selectAuthOrg)()];
      return sub ? `${sub} ${org}` : 'nobody';
    },
  };
};
type Tab = ReturnType<typeof openTab>;

/** The page that opens when another host sends Camille to this one. */
const handOver = (referrer: string) =>
  captureHandOff({
    location: new URL(handOffAddress({ ...signInOf('Camille', 'LORIMONT'), url: hostOf('lorimont') })),
    history: { replaceState: () => undefined },
    document: { referrer },
    localStorage,
  } as unknown as Window);

describe('whoever signed in last is signed in after a reload', () => {
  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [provideRouter([]), { provide: MessageService, useValue: {} }],
    });
    vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    Object.defineProperty(navigator, 'locks', { value: undefined, configurable: true });
  });

  const cases: {
    stored?: AuthInfo;
    what: string;
    happens: (first: Tab, second: Tab) => void;
    first?: string;
    reloaded: string;
  }[] = [
    {
      what: 'Hugo signs in, then Camille in another tab',
      happens: (first, second) => {
        first.signIn('Hugo');
        second.signIn('Camille');
      },
      first: 'Hugo LORIMONT',
      reloaded: 'Camille LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT', 1),
      what: 'Hugo signs in where her sign-in has run out, then she does in another tab',
      happens: (first, second) => {
        first.signIn('Hugo');
        second.signIn('Camille');
      },
      first: 'Hugo LORIMONT',
      reloaded: 'Camille LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'her sign-in is renewed',
      happens: (first) => first.renew(),
      first: 'Camille LORIMONT',
      reloaded: 'Camille LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'Hugo signs in in another tab, then hers is renewed',
      happens: (first, second) => {
        second.signIn('Hugo');
        first.renew();
      },
      first: 'Camille LORIMONT',
      reloaded: 'Hugo LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'Hugo signs in in another tab, then she changes towns',
      happens: (first, second) => {
        second.signIn('Hugo');
        first.changeTown('ORLAC');
      },
      first: 'nobody',
      reloaded: 'Hugo LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'Hugo signs in in another tab, then she signs out, twice',
      happens: (first, second) => {
        second.signIn('Hugo');
        first.signOut();
        first.signOut();
      },
      first: 'nobody',
      reloaded: 'Hugo LORIMONT',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'she changes towns in another tab, then the earlier sign-in is renewed',
      happens: (first, second) => {
        second.changeTown('ORLAC');
        first.renew();
      },
      reloaded: 'Camille ORLAC',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'she changes towns in one tab, then in the other',
      happens: (first, second) => {
        second.changeTown('ORLAC');
        first.changeTown('KESTRIN');
      },
      first: 'Camille KESTRIN',
      reloaded: 'Camille KESTRIN',
    },
    {
      stored: signInOf('Camille', 'LORIMONT'),
      what: 'she signs out in another tab, then hers is renewed',
      happens: (first, second) => {
        second.signOut();
        first.renew();
      },
      reloaded: 'nobody',
    },
    {
      stored: signInOf('Marc', 'LORIMONT'),
      what: "Camille comes from another town's host",
      happens: () => handOver(hostOf('kestrin')),
      first: 'Marc LORIMONT',
      reloaded: 'Camille LORIMONT',
    },
    {
      stored: signInOf('Marc', 'LORIMONT'),
      what: 'a foreign page sends a sign-in of Camille',
      happens: () => handOver('https://elsewhere.example/'),
      reloaded: 'Marc LORIMONT',
    },
  ];

  for (const { stored, what, happens, first, reloaded } of cases)
    it(`${stored?.sub ?? 'nobody'} is stored; ${what}: ${reloaded}`, () => {
      if (stored) localStorage.setItem('nuvik-auth', JSON.stringify(stored));
      const tabs = [openTab(), openTab()] as const;
      happens(...tabs);
      if (first) expect(tabs[0].citizen()).toBe(first);
      expect(openTab().citizen()).toBe(reloaded);
      // The sign-in that was handed over is stored like any other.
      expect(openTab().citizen()).toBe(reloaded);
    });
});
