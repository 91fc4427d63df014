/*
 * Tests the address search through a small page that binds the field to a form control, as a real
 * form would. The search service is a mock that answers at once, and fake timers stand for the
 * citizen's pauses, so each test decides to the millisecond when a search starts. Tests type into
 * the native input, then look at the texts searched, the suggestions drawn or the value shown.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { GeoidService } from '@core/services/location/location.services';
import type { CivicAddress } from '@models';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { AddressAutocompleteComponent } from './address-autocomplete.component';

const address: CivicAddress = {
  number: '12',
  streetName: 'rue Principale',
  city: 'Lorimont',
  province: 'QC',
  postCode: 'J0L 1M0',
};

@Component({
  imports: [AddressAutocompleteComponent, ReactiveFormsModule],
  template: '<app-address-autocomplete [formControl]="control" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  readonly control = new FormControl<CivicAddress | null>(null);
}

describe('AddressAutocompleteComponent', () => {
  const searchAddressQuery = vi.fn();

  const open = () => {
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: GeoidService, useValue: { searchAddressQuery } }],
    });
    const fixture = TestBed.createComponent(PageComponent);
    fixture.detectChanges();
    const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
    // Replaces the whole text, as one input event, and then lets the given milliseconds pass.
    const type = (text: string, wait: number) => {
      field.value = text;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      vi.advanceTimersByTime(wait);
    };
    const element: HTMLElement = fixture.nativeElement;
    return { element, field, type, control: fixture.componentInstance.control };
  };

  beforeEach(() => {
    vi.useFakeTimers();
    // The mock is shared by the tests, so its calls and one-time answers are wiped before each.
    searchAddressQuery.mockReset().mockReturnValue(of([address]));
  });
  afterEach(() => vi.useRealTimers());

  // Each pair is a text and the wait after it. A search needs more than 3 characters once trimmed,
  // and 700 ms of quiet. In the first case '12 r' is searched although '12 ' follows, because
  // short texts are dropped before the timer and do not restart it. In the last case '12 r' is not
  // searched twice, since it equals the last search.
  it.each<[string, [string, number][], string[]]>([
    [
      'too short a text',
      [
        ['12 ', 100],
        ['12 r', 0],
        ['12 ', 100],
        [' 12 ', 2000],
      ],
      ['12 r'],
    ],
    [
      'a pause',
      [
        ['12 r', 699],
        ['12 ru', 699],
        ['12 rue', 700],
      ],
      ['12 rue'],
    ],
    [
      'a character deleted in time',
      [
        ['12 r', 300],
        ['12 ', 400],
      ],
      ['12 r'],
    ],
    [
      'a text restored in time',
      [
        ['12 r', 700],
        ['12 ru', 300],
        ['12 r', 700],
      ],
      ['12 r'],
    ],
  ])('searches rightly after %s', (_, typed, searched) => {
    const { type } = open();
    typed.forEach(([text, wait]) => type(text, wait));
    expect(searchAddressQuery.mock.calls.flat()).toEqual(searched);
  });

  // The failure makes the component forget its last search, so the same text passes again. '12 rue
  // ' waits only 100 ms and is never searched itself.
  it('goes on searching after a failure, also for the same text', () => {
    const { type } = open();
    searchAddressQuery.mockReturnValueOnce(throwError(() => new Error('offline')));
    type('12 rue', 700);
    type('12 rue ', 100);
    type('12 rue', 700);
    expect(searchAddressQuery.mock.calls.flat()).toEqual(['12 rue', '12 rue']);
  });

  it('forgets the suggestions of a cleared address, and an answer that comes too late for them', () => {
    const { field, type, element } = open();
    const clear = () => element.querySelector<HTMLElement>('.icon-close')?.click();
    // Looks in the whole document, because Material draws the options in an overlay outside the
    // component's element.
    const lines = () => [...document.querySelectorAll('mat-option')].map(({ textContent }) => textContent);
    field.dispatchEvent(new Event('focusin', { bubbles: true }));
    type('12 rue', 700);
    TestBed.tick();
    expect(lines()).toHaveLength(1);
    clear();
    TestBed.tick();
    expect(lines()).toEqual([]);

    // Cleared after 100 ms, the text is still searched at 700 ms; its answer is dropped because
    // the field no longer holds a text.
    type('12 rue', 100);
    TestBed.tick();
    clear();
    vi.advanceTimersByTime(2000);
    TestBed.tick();
    expect(lines()).toEqual([]);
  });

  it('says so when it finds no address', () => {
    const { type, element } = open();
    // Only the first search finds nothing; the second gets the usual address and must remove the
    // message. No translations are loaded, so the key itself is what appears.
    searchAddressQuery.mockReturnValueOnce(of([]));
    type('99 nowhere', 700);
    TestBed.tick();
    expect(element.textContent).toContain('noAddressFound');
    type('12 rue', 700);
    TestBed.tick();
    expect(element.textContent).not.toContain('noAddressFound');
  });

  it('shows an address that the form writes later, and empties with it', async () => {
    const { field, control } = open();
    control.setValue(address);
    // The text reaches the input a microtask later, hence the wait before each check.
    await Promise.resolve();
    expect(field.value).toBe('12 rue Principale Lorimont QC J0L 1M0');
    control.reset();
    await Promise.resolve();
    expect(field.value).toBe('');
  });
});
