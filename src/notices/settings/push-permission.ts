import { inject, type Signal, signal } from '@angular/core';
import { PushNotificationService } from '@core/services/push/push-notification.service';

interface PushPermission {
  isGranted: Signal<boolean>;
  /** Asks the phone and tells its answer. */
  ask(): Promise<boolean>;
}

/** Whether this phone may show push messages; false in a browser. */
export const injectPushPermission = (): PushPermission => {
  const push = inject(PushNotificationService);
  const isGranted = signal(false);
  void push.getNotificationPermissions().then((granted) => isGranted.set(granted));
  return {
    isGranted: isGranted.asReadonly(),
    ask: async () => {
      isGranted.set(await push.askNotificationPermission());
      // Else the device would only become known at the next start.
      if (isGranted()) push.initPush();
      return isGranted();
    },
  };
};
