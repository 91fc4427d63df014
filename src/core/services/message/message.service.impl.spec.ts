/*
 * Checks `MessageServiceImpl` against the real toastr and router, with a translator that hands
 * back the key it is given. One test reads the toasts from the page itself; the other spies on
 * toastr to see which options reach it after a navigation.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { provideToastr, Toast, ToastrService } from 'ngx-toastr';
import { MessageServiceImpl } from './message.service.impl';

/**
 * Gives the routes something to load, so that `router.url` really changes.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class PageComponent {}

describe('MessageServiceImpl', () => {
  let service: MessageServiceImpl;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideToastr({ toastComponent: Toast }),
        provideRouter([
          { path: '', pathMatch: 'full', component: PageComponent },
          { path: 'login', component: PageComponent, data: { floatingCenter: true } },
          { path: 'error', component: PageComponent },
        ]),
        MessageServiceImpl,
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    service = TestBed.inject(MessageServiceImpl);
  });

  // Toasts are attached to the document and not to a fixture, so one left over would be counted by
  // the next test.
  afterEach(() => TestBed.inject(ToastrService).clear());

  const shown = () => [...document.querySelectorAll('[toast-component]')];

  it('replaces whatever toast is on screen, and shows no title', async () => {
    // Comes from toastr directly, to show that toasts which the service did not open are replaced
    // as well.
    TestBed.inject(ToastrService).info('a push notice', 'with a title');
    service.success('Request 12', 'title');
    service.customSuccess('Sent', 'title');
    await TestBed.inject(Router).navigateByUrl('/');
    TestBed.tick();
    // The whole text is compared: a title would show up here, and so would either of the two
    // earlier toasts.
    expect(shown().map((toast) => toast.textContent?.trim())).toEqual(['Sent']);

    service.success('Request 12');
    TestBed.tick();
    // The key, not `Request 12`: `success` drops the text it is given.
    expect(shown().map((toast) => toast.textContent?.trim())).toEqual(['common.success']);
  });

  // The third address differs from the second by its query alone, and that is enough to lose the
  // login position, since the whole url is compared with the path.
  it.each([
    ['/', 'toast-top-center'],
    ['/login', 'login-toast-top-center'],
    ['/login?redirect=%2Fcards', 'toast-top-center'],
    ['/error', 'toast-top-center'],
  ])('places the toast of %s, whatever the caller asks', async (url, positionClass) => {
    const error = vi.spyOn(TestBed.inject(ToastrService), 'error');
    await TestBed.inject(Router).navigateByUrl(url);
    // Of these options `timeOut` must get through, while the two classes must give way to those of
    // the service.
    service.error('No', undefined, { timeOut: 6000, positionClass: 'mine', toastClass: 'mine' });
    expect(error).toHaveBeenCalledWith(
      'No',
      '',
      expect.objectContaining({
        timeOut: 6000,
        positionClass,
        toastClass: 'toast-icon custom-toast-error',
      }),
    );
  });
});
