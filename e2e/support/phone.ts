import type { Page } from '@playwright/test';

type Answers = Record<string, Record<string, unknown>>;
interface Phone {
  phoneSays(event: string, data?: unknown): void;
}

/**
 * Runs the program as the Android app does. `answers` holds what the phone's plug-ins answer, by the name of the
 * plug-in and of its method; a plug-in that is not named does not exist.
 */
export const runAsPhoneApp = async (page: Page, answers: Answers = {}): Promise<void> => {
  await page.addInitScript(
    (plugins) => {
      const listeners: Record<string, (data: unknown) => void> = {};
      const methodsOf = (plugin: string) => [
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'callback' },
        ...['removeAllListeners', ...Object.keys(plugins[plugin])].map((name) => ({
          name,
          rtype: 'promise',
        })),
      ];
      Object.assign(window, {
        CapacitorCustomPlatform: { name: 'android' },
        Capacitor: {
          PluginHeaders: Object.keys(plugins).map((name) => ({ name, methods: methodsOf(name) })),
          nativePromise: (plugin: string, method: string) => Promise.resolve(plugins[plugin][method]),
          nativeCallback: (
            _plugin: string,
            _method: string,
            { eventName }: { eventName: string },
            listener: (data: unknown) => void,
          ) => {
            listeners[eventName] = listener;
            return Promise.resolve(eventName);
          },
        },
        phoneSays: (event: string, data?: unknown) => listeners[event](data),
      });
    },
    {
      App: { getInfo: { version: '1.88.6' } },
      Keyboard: {},
      PushNotifications: {
        checkPermissions: { receive: 'denied' },
        requestPermissions: { receive: 'denied' },
      },
      ...answers,
    } as Answers,
  );
};

/** An event of the phone, such as "keyboardWillShow". */
export const phoneSays = (page: Page, event: string, data?: unknown): Promise<void> =>
  page.evaluate(([name, value]) => (window as unknown as Phone).phoneSays(name, value), [
    event,
    data,
  ] as const);
