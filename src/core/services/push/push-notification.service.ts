import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { selectSignedInOrg } from '@core/store/auth/auth.selectors';
import { setPushNotificationStatus } from '@core/store/global/global.actions';
import { getNotifications } from '@core/store/notifications/notifications.actions';
import { registerUserDevice } from '@core/store/user/user.actions';
import { DeviceType } from '@models';
import { Store } from '@ngrx/store';
import { openFromOutside } from '../open-from-outside';
import { ForegroundNotificationService } from './foreground-notification.service';

const loadPush = () => import('@capacitor/push-notifications');

/** Registers the phone for push notifications and answers those that arrive. The web app has none. */
@Injectable({ providedIn: 'root' })
export class PushNotificationService {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly foreground = inject(ForegroundNotificationService);
  private readonly organisation = this.store.selectSignal(selectSignedInOrg);

  private registered = false;
  private listeners?: Promise<unknown>;

  initPush(): void {
    if (this.registered || !Capacitor.isNativePlatform()) return;
    this.registerPush().catch((error: unknown) => console.error(error));
  }

  getDeviceType(platform: string): DeviceType {
    return platform === 'android' ? DeviceType.ANDROID : DeviceType.IOS;
  }

  async getNotificationPermissions(): Promise<boolean> {
    if (!Capacitor.isNativePlatform()) return false;
    try {
      const { PushNotifications } = await loadPush();
      return (await PushNotifications.checkPermissions()).receive === 'granted';
    } catch (error) {
      console.error('PERMISSIONS checkPermissions error', error);
      return false;
    }
  }

  /** Only asks; the device is registered at the next `initPush`. */
  async askNotificationPermission(): Promise<boolean> {
    if (!Capacitor.isNativePlatform()) return false;
    try {
      const { PushNotifications } = await loadPush();
      return (await PushNotifications.requestPermissions()).receive === 'granted';
    } catch (error) {
      console.error('PERMISSION askNotificationPermission error', error);
      return false;
    }
  }

  private async registerPush(): Promise<void> {
    const { PushNotifications } = await loadPush();
    this.listeners ??= this.listen();
    await this.listeners;
    if ((await PushNotifications.requestPermissions()).receive !== 'granted') return;
    await PushNotifications.register();
    this.store.dispatch(setPushNotificationStatus({ enabled: true }));
    this.registered = true;
  }

  private async listen(): Promise<void> {
    const { PushNotifications } = await loadPush();
    await PushNotifications.addListener('registration', ({ value }) => {
      const deviceType = this.getDeviceType(Capacitor.getPlatform());
      this.store.dispatch(registerUserDevice({ payload: { uuid: value, deviceType } }));
    });
    await PushNotifications.addListener('registrationError', (error) => {
      console.error(`Error: ${JSON.stringify(error)}`);
    });
    await PushNotifications.addListener('pushNotificationReceived', (notification) => {
      console.log(`Push received: ${JSON.stringify(notification)}`);
      this.readNotices();
      this.foreground.notification(notification.body, notification.title);
    });
    await PushNotifications.addListener('pushNotificationActionPerformed', (action) => {
      console.log(`Action performed: ${JSON.stringify(action)}`);
      this.readNotices();
      const id: unknown = action.notification.data?.id;
      if (id) void openFromOutside(this.injector, this.router.createUrlTree(['/alerts-notifications', id]));
    });
  }

  /** The bell and the list are to hold what the message tells of. */
  private readNotices(): void {
    if (this.organisation()) this.store.dispatch(getNotifications());
  }
}
