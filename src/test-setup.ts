import { registerLocaleData } from '@angular/common';
import localeFr from '@angular/common/locales/fr-CA';

registerLocaleData(localeFr, 'fr');

/** Nothing has a size in these tests. */
globalThis.ResizeObserver ??= class {
  observe = vi.fn();
  unobserve = vi.fn();
  disconnect = vi.fn();
};

// Code that loads when it is first used takes its time on a busy machine.
const { waitFor } = vi;
vi.waitFor = (callback, options = { timeout: 4000 }) => waitFor(callback, options);
