/*
 * Ties modules of the program to their admin tabs, giving for each a name and the id of a plug-in.
 */
import { Module } from '../common/module';

export enum Plugin {
  CARDS = 'admin-user-cards',
  FAMILY = 'admin-user-family',
  // The profile tab is built in: it has no plug-in to load.
  PROFILE = '',
  RECEIPTS = 'admin-user-receipts',
  REQUEST = 'admin-user-requests',
  SUBSCRIPTION = 'admin-user-subscriptions',
}

/**
 * Partial, because not every module needs a tab: a lookup can give undefined and must be checked.
 * AdminTab[Module.CARD], for example, gives 'Cards' with 'admin-user-cards'.
 */
export const AdminTab: Readonly<
  Partial<Record<Module, { readonly name: string; readonly pluginId: Plugin }>>
> = {
  [Module.CARD]: { name: 'Cards', pluginId: Plugin.CARDS },
  [Module.FAMILY]: { name: 'Family', pluginId: Plugin.FAMILY },
  [Module.PROFILE]: { name: 'Profile', pluginId: Plugin.PROFILE },
  [Module.RECEIPT]: { name: 'Receipts', pluginId: Plugin.RECEIPTS },
  [Module.REQUEST]: { name: 'Requests', pluginId: Plugin.REQUEST },
  [Module.SUBSCRIPTION]: { name: 'Subscriptions', pluginId: Plugin.SUBSCRIPTION },
};
