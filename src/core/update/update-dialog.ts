/*
 * Shared by both update dialogs: reads the platform when the dialog is created and opens the
 * matching store page in a new window.
 */
import { inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { WINDOW } from '@core/services/window';
import { privateSettings } from '@environments';

/** Leads to the app's page in the phone's store. */
export abstract class UpdateDialog {
  private readonly window = inject(WINDOW);

  readonly appPlatform = Capacitor.getPlatform();
  /**
   * Any platform but iOS, "web" included, gets the Android link.
   */
  readonly storeLink = this.appPlatform === 'ios' ? privateSettings.iosLink : privateSettings.androidLink;

  openAppStore(): void {
    this.window.open(this.storeLink, '_blank');
  }
}
