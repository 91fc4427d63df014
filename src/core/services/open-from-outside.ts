import { DOCUMENT, type Injector } from '@angular/core';
import { NavigationEnd, Router, type UrlTree } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { Sessions } from './auth/session';
import { closeDialogs } from './lazy-dialog';
import { Traffic } from './traffic';

/**
 * Opens a page that the phone asks for, whatever the citizen is doing: no dialog of the old page stays over the new
 * one. What a dialog is sending is awaited first.
 */
export const openFromOutside = async (injector: Injector, url: string | UrlTree): Promise<void> => {
  const session = injector.get(Sessions).hold();
  const router = injector.get(Router);
  const hasDialogs = !!injector.get(DOCUMENT).querySelector('mat-dialog-container');
  await closeDialogs(injector, injector.get(Traffic).whenDone());
  // What was sent may lead on by itself, and even sign the citizen out.
  if (hasDialogs && router.currentNavigation())
    await firstValueFrom(router.events.pipe(filter((event) => event instanceof NavigationEnd)));
  if (session.isCurrent()) await router.navigateByUrl(url);
};
