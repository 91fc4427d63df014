import { type PluginListenerHandle, registerPlugin } from '@capacitor/core';

interface SavePasswordPlugin {
  promptDialog(credentials: { username: string; password: string }): Promise<void>;
}

interface InAppBrowserPlugin {
  openWebView(options: { url: string }): Promise<unknown>;
  close(): Promise<unknown>;
  addListener(
    event: 'urlChangeEvent',
    listener: (change: { url: string }) => void,
  ): Promise<PluginListenerHandle>;
  addListener(event: 'closeEvent', listener: () => void): Promise<PluginListenerHandle>;
  removeAllListeners(): Promise<void>;
}

/** Offers to keep credentials in the device's password store; iOS does not do so by itself for an app. */
export const SavePassword = registerPlugin<SavePasswordPlugin>('SavePassword');

export const InAppBrowser = registerPlugin<InAppBrowserPlugin>('InAppBrowser');
