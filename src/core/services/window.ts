/*
 * Makes the browser's window injectable, so that another can be provided instead.
 */
import { InjectionToken } from '@angular/core';

export const WINDOW = new InjectionToken<Window>('Window', { providedIn: 'root', factory: () => window });
