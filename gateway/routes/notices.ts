/*
 * Serves a town's notices, their categories and its news, and lets people turn notification
 * channels on or off. Notices follow the town and language of the request, while news takes both
 * from the path. Channel choices are kept in the person's profile, in one subscription per
 * organisation.
 */
import type { FastifyInstance } from 'fastify';
import { activeNoticesOf, categoryOf, noticesOf } from '../data/notices';
import { newsOf } from '../data/news';
import { townByTag } from '../data/towns';
import { notFound, Refusal } from '../platform/errors';
import { body, filled, flag } from '../platform/schema';
import { text } from '../values/text';

interface ChannelUpdate {
  channel: Channel;
  user: string;
  enabled: boolean;
}

type Channel = 'EMAIL' | 'SMS' | 'VOICE' | 'PUSH';

export function noticeRoutes(app: FastifyInstance) {
  app.get('/notices/active', async ({ town, language }) => activeNoticesOf(town, language));

  app.get('/notices/categories', async ({ town, language }) =>
    town.noticeCategories.map((key) => categoryOf(town, key, language)),
  );

  // Fastify prefers fixed paths to parameters, so 'active' and 'categories' don't arrive here as
  // ids.
  app.get<{ Params: { id: string } }>('/notices/:id', async ({ params, town, language }) => {
    const notice = noticesOf(town, language).find(({ id }) => id === params.id);
    if (!notice) throw notFound();
    return notice;
  });

  app.patch<{ Body: ChannelUpdate }>(
    '/notices/notification-channel/subscription',
    { schema: body({ channel: filled, user: filled, enabled: flag }) },
    async ({ body: { channel, user, enabled }, person: { profile }, town }) => {
      // People can change only their own channels; another person's id gets a 404.
      if (user !== profile._id) throw notFound();
      if (!town.channels.includes(channel)) {
        throw new Refusal(400, text('This channel is not available.', 'Ce canal n’est pas offert.'));
      }
      let subscription = profile.channelSubscriptions.find(({ organisation }) => organisation === town.tag);
      // The first change for a town creates its subscription, and pushing it before the update
      // makes the channels set below part of the profile.
      if (!subscription) {
        subscription = { organisation: town.tag, channelTypes: [] };
        profile.channelSubscriptions.push(subscription);
      }
      // The channel is taken out first and put back only if enabled, so enabling SMS twice still
      // lists it once.
      const others = subscription.channelTypes.filter((type) => type !== channel);
      subscription.channelTypes = enabled ? [...others, channel] : others;
      return { channel, enabled };
    },
  );

  app.get<{ Params: { tag: string; locale: string } }>(
    '/news/:tag/:locale',
    async ({ params: { tag, locale } }, reply) => {
      const town = townByTag(tag);
      // Only 'en-CA' and 'fr-CA' pass, in exactly this case, so whatever doesn't start with 'fr'
      // below is English.
      if (!town || !/^(en|fr)-CA$/.test(locale)) throw notFound();
      // An organisation without news is answered this way, with a status of success.
      if (town.news.length === 0) return reply.send({ status: 404 });
      return newsOf(town, locale.startsWith('fr') ? 'fr' : 'en');
    },
  );
}
