import type { Page } from '@playwright/test';

type Answers = Record<string, Record<string, unknown>>;
interface Phone {
  phoneSays(event: string, data?: unknown): void;
  phoneCalls: Record<string, unknown[] | undefined>;
  phoneAnswers: Answers;
}

/**
 * Runs the program as the phone app does. `answers` holds what the phone's plug-ins answer, by the name of the
 * plug-in and of its method; a plug-in that is not named does not exist.
 */
export const runAsPhoneApp = async (
  page: Page,
  answers: Answers = {},
  platform: 'android' | 'ios' = 'android',
): Promise<void> => {
  await page.addInitScript(
    ([name, plugins]) => {
      const listeners: Record<string, ((data: unknown) => void)[] | undefined> = {};
      const phoneCalls: Phone['phoneCalls'] = {};
      const methodsOf = (plugin: string) => [
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'callback' },
        ...['removeAllListeners', ...Object.keys(plugins[plugin])].map((method) => ({
          name: method,
          rtype: 'promise',
        })),
      ];
      Object.assign(window, {
        CapacitorCustomPlatform: { name },
        Capacitor: {
          PluginHeaders: Object.keys(plugins).map((plugin) => ({ name: plugin, methods: methodsOf(plugin) })),
          nativePromise: (plugin: string, method: string, options?: unknown) => {
            (phoneCalls[`${plugin}.${method}`] ??= []).push(options);
            return Promise.resolve(plugins[plugin][method]);
          },
          nativeCallback: (
            _plugin: string,
            _method: string,
            { eventName }: { eventName: string },
            listener: (data: unknown) => void,
          ) => {
            (listeners[eventName] ??= []).push(listener);
            return Promise.resolve(eventName);
          },
        },
        phoneSays: (event: string, data?: unknown) => {
          if (!listeners[event]) throw new Error(`Nothing listens to ${event}`);
          for (const listener of listeners[event]) listener(data);
        },
        phoneCalls,
        phoneAnswers: plugins,
      });
    },
    [
      platform,
      {
        App: { getInfo: { version: '1.88.6' }, exitApp: null },
        Keyboard: {},
        PushNotifications: {
          checkPermissions: { receive: 'denied' },
          requestPermissions: { receive: 'denied' },
        },
        ...answers,
      } as Answers,
    ] as const,
  );
};

/** An event of the phone, such as "keyboardWillShow". */
export const phoneSays = (page: Page, event: string, data?: unknown): Promise<void> =>
  page.evaluate(([name, value]) => (window as unknown as Phone).phoneSays(name, value), [
    event,
    data,
  ] as const);

/** With what the program called a method, such as "Browser.open", since the page was loaded. */
export const phoneCalls = (page: Page, method: string): Promise<unknown[]> =>
  page.evaluate((name) => (window as unknown as Phone).phoneCalls[name] ?? [], method);

/** Lets a method answer something else from now on. */
export const changePhoneAnswer = (
  page: Page,
  plugin: string,
  method: string,
  answer: unknown,
): Promise<void> =>
  page.evaluate(
    ([pluginName, methodName, value]) => {
      (window as unknown as Phone).phoneAnswers[pluginName][methodName] = value;
    },
    [plugin, method, answer] as const,
  );
