import { idOf } from '../values/ids';
import type { Language } from '../values/text';
import { pictureUrl, type Town } from './town';

export const newsOf = (town: Town, language: Language) =>
  town.news.map((item) => ({
    _id: idOf(`${town.tag} news ${item.title.en}`),
    title: item.title[language],
    description: item.story[language],
    pubDate: new Date(Date.now() - item.daysAgo * 24 * 3600 * 1000).toISOString(),
    images: item.picture && [pictureUrl(item.picture, item.title.en)],
    link: item.link,
    author: item.author,
    source: item.source,
  }));
