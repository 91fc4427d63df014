import { Injectable } from '@angular/core';
import { Module } from '@models';

interface MainTab {
  id: string;
  labelKey: string;
  route: string;
  /** The tab shows where the organisation has this module. */
  module: Module;
}

const mainTabs: readonly MainTab[] = [
  {
    id: 'subscriptions',
    labelKey: 'pages.subscriptions.title',
    route: '/subscriptions',
    module: Module.SUBSCRIPTION,
  },
  { id: 'donations', labelKey: 'pages.donations.title', route: '/donations', module: Module.DONATION },
  { id: 'tickets', labelKey: 'pages.tickets.title', route: '/tickets', module: Module.TICKET },
];

/** The list pages that subscriptions, donations and tickets share one tab bar on; the first one is preferred. */
@Injectable({ providedIn: 'root' })
export class NavigationTabService {
  getMainTabs(): readonly MainTab[] {
    return mainTabs;
  }
}
