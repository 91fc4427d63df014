/*
 * Tests the service against a mocked HTTP backend and a stub dialog whose afterClosed answers at
 * once with a fixed account. One test checks the method and address of the link request, the other
 * the data that reaches the dialog and the value that comes back.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { authReducer } from '@core/store/auth/auth.reducer';
import { environment } from '@environments';
import type { SsoProvider } from '@models';
import { provideStore } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { ExternalAuthServiceImpl } from './external-auth.service.impl';

const account = { identifier: 'anna' };
const open = vi.fn((..._call: [unknown, { data: unknown }]) => ({ afterClosed: () => of(account) }));

beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore({ auth: authReducer }),
      ExternalAuthServiceImpl,
      { provide: MatDialog, useValue: { open } },
    ],
  }),
);

it('links the account at its provider and organisation', () => {
  // The space in the tag has to arrive as %20, and the provider precedes the organisation in the
  // path although the arguments run the other way.
  TestBed.inject(ExternalAuthServiceImpl).linkAccount('ORG 1', 'prov', { code: 'c' }).subscribe();
  TestBed.inject(HttpTestingController).expectOne({
    method: 'POST',
    url: `${environment.API_GATEWAY_URL}/connector-gateway/external-auth/prov/ORG%201/link`,
  });
});

it('opens the account link with its own instructions and answers what it closes with', async () => {
  // The provider brings a key of its own, which shows that the service overrides it.
  const provider = { name: 'Prov', instructionTranslationKey: 'other' } as SsoProvider;
  expect(await firstValueFrom(TestBed.inject(ExternalAuthServiceImpl).openDialog(provider))).toEqual(account);
  expect(open.mock.calls[0][1].data).toEqual({
    name: 'Prov',
    instructionTranslationKey: 'dialogs.accountLink.permitExternalInstructions',
  });
});
