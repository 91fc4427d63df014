import type { FastifyInstance } from 'fastify';
import { outsideUrl } from '../settings';

const own = '/assets/plugins/';

/** Plug-in ids with their display name and script. */
const scripts: [id: string, name: string, path: string][] = [
  ['notification-banner', 'Notification Banner', `${own}user/notifications/banner/notification-banner.js`],
  ['notification-list', 'Notification List', `${own}user/notifications/list/notification-list.js`],
  ['notification-widget', 'Notification Widget', `${own}user/notifications/widget/notification-widget.js`],
  ['notification-detail', 'Notification Detail', `${own}user/notifications/detail/notification-detail.js`],
  [
    'notification-settings',
    'Notification Settings',
    `${own}user/notifications/settings/notification-settings.js`,
  ],
  ['news-list', 'news-list', `${own}user/news/list/news-list.js`],
  ['news-detail', 'news-detail', `${own}user/news/detail/news-detail.js`],
  ['user-cards', 'My Card', `${own}user/user-cards/user-cards.js`],
  ['user-receipts', 'User Receipts/Payments', `${own}user/user-receipts/user-receipts.js`],
  ['user-family', 'My Family', `${own}user/user-family/user-family.js`],
  ['user-preferences', 'Preferences', `${own}user/user-preferences/user-preferences.js`],
  ['user-events', 'user-events', `${own}user/user-events/user-events.js`],
  ['vesk-parking', 'VESK Parking', `${outsideUrl}/plugins/vesk-parking.js`],
  ['user-vesk-permit', 'User VESK Permit', `${outsideUrl}/plugins/user-vesk-permit.js`],
];

export function pluginRoutes(app: FastifyInstance) {
  app.get('/fe-widgets/prod/user/user-plugins-config.json', async () =>
    Object.fromEntries(scripts.map(([id, name, path]) => [id, { name, path, deps: [] }])),
  );
}
