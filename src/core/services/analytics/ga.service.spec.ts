import { TestBed } from '@angular/core/testing';
import { environment } from '@environments';
import { GaService } from './ga.service';

describe('GaService', () => {
  const withoutId = { ...environment };
  const scripts = () => document.head.querySelectorAll<HTMLScriptElement>('script[src*="gtag"]');

  afterEach(() => {
    Object.assign(environment, withoutId);
    delete window.gtag;
    delete window.dataLayer;
    for (const script of scripts()) script.remove();
  });

  it('keeps the events of the first moments for the script, in order and without the query of the address', () => {
    history.replaceState(null, '', '/confirm-email?token=secret');
    Object.assign(environment, { gaTrackingId: 'G-1&2' });
    const service = TestBed.inject(GaService);
    service.event('Login_Attempt', { value: 1 });
    expect([...scripts()].map(({ src }) => src)).toEqual([expect.stringMatching(/\?id=G-1%262$/)]);
    const page = ['set', { page_location: `${location.origin}/confirm-email` }];
    expect(window.dataLayer?.map((command) => [...(command as Iterable<unknown>)])).toEqual([
      page,
      ['js', expect.any(Date)],
      ['config', 'G-1&2', { send_page_view: false }],
      page,
      ['event', 'Login_Attempt', { value: 1, environment: 'localhost' }],
    ]);
  });

  it('loads and says nothing in a deployment without analytics', () => {
    const words = (['log', 'error'] as const).map((method) => vi.spyOn(console, method).mockReturnValue());
    TestBed.inject(GaService).event('Login_Attempt');
    expect(scripts()).toHaveLength(0);
    for (const spoken of words) expect(spoken).not.toHaveBeenCalled();
  });
});
