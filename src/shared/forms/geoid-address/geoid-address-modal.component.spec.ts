/*
 * Operates the address dialog through its rendered elements, with stubs for the address service,
 * the store and the dialog reference. It checks which postal codes permit a search, what record
 * the dialog closes with, and how a failed search can be repeated. The open helper fills in the
 * form and returns a click that waits for the redraw, so that expectations read settled output.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import { GeoidService } from '@core/services/location/location.services';
import type { CivicAddress } from '@models';
import { Store } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { GeoidAddressModalComponent } from './geoid-address-modal.component';

/**
 * The street contains markup characters, which must appear literally in the list. The record has
 * no unit, so the typed one can be seen to be added.
 */
const found: CivicAddress = {
  number: '12',
  street: 'rue A & <b>B',
  city: 'Lorimont',
  province: 'QC',
  postCode: 'J0L 1M0',
};

describe('GeoidAddressModalComponent', () => {
  const geoid = { searchAddress: vi.fn(), forceSearchAddress: vi.fn(), getUserCardsLength: () => of(0) };
  const close = vi.fn();

  const open = async (postalCode: string) => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: GeoidService, useValue: geoid },
        { provide: MatDialogRef, useValue: { close } },
        { provide: Store, useValue: { select: () => of('Lorimont') } },
      ],
    });
    const fixture = TestBed.createComponent(GeoidAddressModalComponent);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const inputs = element.querySelectorAll('input');
    // The texts follow the order of the inputs: street, postal code, city, unit.
    ['12 rue', postalCode, 'Lorimont', '7'].forEach((text, index) => {
      inputs[index].value = text;
      inputs[index].dispatchEvent(new InputEvent('input'));
    });
    const click = async (selector: string) => {
      element.querySelector<HTMLElement>(selector)?.click();
      await fixture.whenStable();
    };
    return { element, click };
  };

  beforeEach(() => {
    geoid.searchAddress.mockReset().mockReturnValue(of([found]));
    geoid.forceSearchAddress.mockReset().mockReturnValue(of([]));
  });

  // Lower case and a missing space are accepted. A doubled or leading space, a missing last digit
  // and an empty field stop the search before the service is asked.
  it.each([
    ['J0L 1M0', 1],
    ['j0l1m0', 1],
    ['J0L  1M0', 0],
    [' J0L 1M0', 0],
    ['J0L 1M', 0],
    ['', 0],
  ])('searches for the postal code "%s" %i times', async (postalCode, times) => {
    const { click } = await open(postalCode);
    await click('[type=submit]');
    expect(geoid.searchAddress).toHaveBeenCalledTimes(times);
  });

  it('chooses the only result, with the typed unit, and shows its text as text', async () => {
    const { element, click } = await open('J0L 1M0');
    await click('[type=submit]');
    expect(element.querySelector('label')?.textContent?.trim()).toBe(
      '7 12 rue A & <b>B, Lorimont, QC, J0L 1M0',
    );
    // No result was clicked before this; a single one counts as chosen.
    await click('.nuvik-button');
    expect(close).toHaveBeenCalledWith({ ...found, unit: '7' });
  });

  it('treats a failure as no answer: both searches can be repeated', async () => {
    const offline = throwError(() => new Error('offline'));
    const { element, click } = await open('J0L 1M0');
    // Fails once, after which the stub returns to the answer set before each test.
    geoid.searchAddress.mockReturnValueOnce(offline);
    await click('[type=submit]');
    expect(element.textContent).toContain('common.errors.addressSearchFailed');
    await click('[type=submit]');

    geoid.forceSearchAddress.mockReturnValueOnce(offline);
    await click('.nuvik-inline-button');
    expect(element.textContent).toContain('common.errors.addressSearchFailed');
    // The failed second search has left the result of the first one in the list.
    expect(element.querySelectorAll('[type=radio]')).toHaveLength(1);
    // This time the answer is an empty list, which is a success with a message of its own.
    await click('.nuvik-inline-button');
    expect(element.textContent).toContain('common.geoid.couldntFindMoreResults');
  });
});
