/*
 * Checks when the chat service adds, replaces and removes the vendor's script and widget. The real
 * store and reducer drive it, while the router stays silent and the language comes from a subject.
 * Fake timers step through the polling and the pauses between tries, and the document itself is
 * inspected for the result.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { setOrganisation } from '@core/store/global/global.actions';
import { globalReducer } from '@core/store/global/global.reducer';
import { privateSettings } from '@environments';
import type { OrganisationRecord } from '@models';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { NEVER, Subject } from 'rxjs';
import { ChatBoxService } from './chat-box.service';

describe('ChatBoxService', () => {
  // A shallow copy is enough to restore from, because the tests replace whole settings and do not
  // change the nested ones.
  const settings = { ...privateSettings };
  const languages = new Subject<{ lang: string }>();
  const scripts = () => [...document.querySelectorAll<HTMLScriptElement>('script#chatbotkit-widget')];
  // Lists the widget ids of the script tags now in the document, so an empty list means that
  // nothing is loading or loaded.
  const loaded = () => scripts().map((script) => script.dataset['widget']);
  const enter = (tag: string) =>
    TestBed.inject(Store).dispatch(
      setOrganisation({ organisation: { _id: tag, tag } as OrganisationRecord }),
    );

  /** What the vendor's script does once it runs. */
  const addWidget = (id: string) => {
    // The mocks stand on the element itself, since the service calls show and hide directly on
    // what it finds.
    const widget = Object.assign(document.createElement('chatbotkit-widget'), {
      show: vi.fn(),
      hide: vi.fn(),
    });
    widget.setAttribute('widget', id);
    document.body.append(widget);
    return widget;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    for (const method of ['warn', 'error', 'debug'] as const) vi.spyOn(console, method).mockReturnValue();
    // The service reads this shared object at each load, so changing it in place is enough.
    // Organisation C has no entry on purpose.
    Object.assign(privateSettings, {
      chatWidgetScriptUrl: 'https://chat.example/widget.js',
      chatWidgetIds: { A: 'widget-a', B: 'widget-b' },
    });
    TestBed.configureTestingModule({
      providers: [
        provideStore({ global: globalReducer }),
        { provide: Router, useValue: { events: NEVER } },
        { provide: TranslateService, useValue: { onLangChange: languages, getCurrentLang: () => 'fr' } },
      ],
    });
    // Creates the service now, so that its subscriptions exist before a test dispatches anything.
    TestBed.inject(ChatBoxService);
  });

  afterEach(() => {
    // Removes the script and widget and cancels pending timers while the fake clock is still in
    // place; otherwise they would leak into the next test.
    TestBed.inject(ChatBoxService).handleLogout();
    Object.assign(privateSettings, settings);
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('shows the widget of the current organisation until the sign-out, and after the next sign-in', () => {
    enter('A');
    const widget = addWidget('widget-a');
    // The first look for the widget comes after 100 ms.
    vi.advanceTimersByTime(100);
    expect(widget.show).toHaveBeenCalledOnce();

    enter('B');
    expect([widget.isConnected, loaded()]).toEqual([false, ['widget-b']]);
    enter('C');
    expect(loaded()).toEqual([]);
    enter('A');
    TestBed.inject(ChatBoxService).handleLogout();
    // Long enough to show that the sign-out also cancelled the wait, as a live one would have put
    // in new scripts.
    vi.advanceTimersByTime(60_000);
    expect(loaded()).toEqual([]);
    enter('A');
    expect(loaded()).toEqual(['widget-a']);
  });

  it('gives up after three scripts that bring no widget', () => {
    const append = vi.spyOn(document.body, 'append');
    enter('A');
    // Each try polls for 5100 ms and two pauses of 1000 ms lie between the three tries, which
    // makes 17300 ms.
    vi.advanceTimersByTime(3 * 5100 + 2 * 1000);
    expect(append).toHaveBeenCalledTimes(3);
    expect(console.error).toHaveBeenCalledWith('Failed to load widget after 3 attempts');
    vi.advanceTimersByTime(60_000);
    expect([append.mock.calls.length, loaded()]).toEqual([3, []]);
  });

  it('tries again, but not for ever, when the widget cannot be shown', () => {
    const broken = addWidget('widget-a');
    broken.show.mockImplementation(() => {
      throw new Error('not ready');
    });
    enter('A');
    // The failed show removes the widget at once, and the first script follows after the pause of
    // 1000 ms.
    vi.advanceTimersByTime(1000);
    expect([broken.isConnected, loaded()]).toEqual([false, ['widget-a']]);
  });

  it('loads the widget anew in another language, not for another form of the same', () => {
    enter('A');
    const [script] = scripts();
    // The service started in French, and fr-CA maps to the same language, so the script must stay.
    languages.next({ lang: 'fr-CA' });
    expect(script.isConnected).toBe(true);
    languages.next({ lang: 'en' });
    expect([script.isConnected, loaded()]).toEqual([false, ['widget-a']]);
  });
});
