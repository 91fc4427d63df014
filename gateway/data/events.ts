import { idOf } from '../values/ids';
import { text, type Language } from '../values/text';
import { pictureUrl, type EventSeed, type Town } from './town';

const categories: Record<EventSeed['category'], { title: ReturnType<typeof text>; color?: string }> = {
  culture: { title: text('Culture', 'Culture'), color: '#9c0fb2' },
  sports: { title: text('Sports', 'Sports'), color: '#3359d9' },
  council: { title: text('Town council', 'Conseil municipal') },
  family: { title: text('Family', 'Famille'), color: '#dc3545' },
};

type CategoryKey = keyof typeof categories;

const categoryId = (town: Town, key: CategoryKey) => idOf(`${town.tag} event category ${key}`);

export const eventCategoriesOf = (town: Town, favourites: string[], language: Language) =>
  (Object.keys(categories) as CategoryKey[]).map((key) => {
    const _id = categoryId(town, key);
    return {
      _id,
      title: categories[key].title[language],
      color: categories[key].color,
      favorite: favourites.includes(_id),
    };
  });

/** As in calendar files: "20261227T200000Z". */
export const stamp = (date: Date) => date.toISOString().replace(/[-:]|\.\d+/g, '');

const at = (inDays: number, hour: number) => {
  const now = new Date();
  return stamp(new Date(now.getFullYear(), now.getMonth(), now.getDate() + inDays, hour));
};

/** In the order of their dates. Each event comes back every four weeks, so that any month has some. */
export function eventsOf(town: Town, language: Language) {
  const rounds = [-2, -1, 0, 1, 2, 3];
  return town.events
    .flatMap((event) => rounds.map((round) => ({ event, day: event.inDays + round * 28 })))
    .sort((one, other) => one.day - other.day)
    .map(({ event, day }) => ({
      _id: idOf(`${town.tag} event ${event.title.en} ${at(day, 0)}`),
      title: event.title[language],
      description: event.description[language],
      image: event.picture && pictureUrl(event.picture, event.title.en),
      location: event.place,
      externalLink: event.externalLink,
      start: at(day, event.from),
      end: at(day + (event.lasts ?? 0), event.to),
      category: {
        _id: categoryId(town, event.category),
        title: categories[event.category].title[language],
        color: categories[event.category].color,
      },
    }));
}

type CalendarEvent = ReturnType<typeof eventsOf>[number];

const escape = (value: string) => value.replace(/[\\;,]/g, '\\$&').replace(/\n/g, '\\n');

export const calendarFile = (
  entries: Pick<CalendarEvent, '_id' | 'title' | 'start' | 'end' | 'location'>[],
) =>
  [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//nuvik//local platform//EN',
    ...entries.flatMap((event) => [
      'BEGIN:VEVENT',
      `UID:${event._id}@nuvik.example`,
      `DTSTART:${event.start}`,
      `DTEND:${event.end}`,
      `SUMMARY:${escape(event.title)}`,
      ...(event.location ? [`LOCATION:${escape(event.location)}`] : []),
      'END:VEVENT',
    ]),
    'END:VCALENDAR',
    '',
  ].join('\r\n');
