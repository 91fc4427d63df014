/*
 * Checks the rules behind the city pages as plain functions, without rendering a component: day
 * marks, event ranges and periods, day names, collection dates and lists, and the addresses of
 * resources and embedded modules. Inputs and expected dates come from the same helper, in local
 * time.
 */
import { classesByDay } from './calendar/calendar-marks';
import { listMonth, readCollections, readDayInWords } from './collections/collection-rules';
import { nameDay } from './days';
import { moduleAddress } from './embedded/module-address';
import { tellPeriod } from './events/event-dates';
import { rangeAround } from './events/event-range';
import { resourceAddress } from './resources/resource-link';

/**
 * A date alone, 10 characters long, would be parsed as midnight UTC; the added time makes it local
 * midnight. Longer texts carry their own time.
 */
const date = (text: string) => new Date(`${text}${text.length > 10 ? '' : 'T00:00'}`);

it('a day is marked once for all that happens on it, in the colour of the last', () => {
  // The 7th has two markers: the second finds the day present, which gives has-events, and its
  // colour replaces the first one's. Its colorEvent wins over its categoryColor. The 6th has no
  // colour and falls back to black.
  const classes = classesByDay([
    { id: '1', date: date('2026-03-05T23:30'), categoryColor: '#9c0fb2' },
    { id: '2', date: date('2026-03-06T09:00') },
    { id: '3', date: date('2026-03-07T09:00'), colorEvent: '#D1FAFF' },
    { id: '4', date: date('2026-03-07'), colorEvent: '#ffdbe2', categoryColor: '#9c0fb2' },
  ]);
  expect([...classes].map(([day, names]) => [new Date(day).getDate(), names])).toEqual([
    [5, 'has-event event-calendar-9C0FB2'],
    [6, 'has-event event-calendar-000000'],
    [7, 'has-events event-collects-FFDBE2'],
  ]);
});

// 31 March less a month is 31 February, which runs over to 3 March, or to 2 March in the leap year
// 2024; 31 April runs over to 1 May.
it.each([
  ['2023-03-31', '2023-03-03', '2023-05-01'],
  ['2024-03-31', '2024-03-02', '2024-05-01'],
  ['2026-12-15', '2026-11-15', '2027-01-15'],
])('events are read from a month before %s to a month after it', (day, from, to) => {
  expect(rangeAround(date(`${day}T14:30`))).toEqual({ from: date(from), to: date(to) });
});

// Here 45 minutes are told as the day alone, a longer stretch of one day as two times, and a
// stretch over several days as two moments with day and time.
it.each([
  ['15T10:00', '15T10:45', { moments: ['Mon, Jan 15'] }, { moments: ['Lun. 15 janv.'] }],
  [
    '15T10:00',
    '15T14:30',
    { times: { start: '10 a.m.', end: '2:30 p.m.' } },
    { times: { start: '10h', end: '14h30' } },
  ],
  [
    '15T00:00',
    '15T12:05',
    { times: { start: '12 a.m.', end: '12:05 p.m.' } },
    { times: { start: '0h', end: '12h05' } },
  ],
  [
    '15T10:00',
    '17T14:00',
    { moments: ['Mon, Jan 15, 10 a.m.', 'Wed, Jan 17, 2 p.m.'] },
    { moments: ['Lun. 15 janv. 10h', 'mer. 17 janv. 14h'] },
  ],
])('an event from %s to %s', (start, end, english, french) => {
  const [from, to] = [start, end].map((time) => date(`2024-01-${time}`));
  expect(tellPeriod(from, to, 'en')).toEqual(english);
  expect(tellPeriod(from, to, 'fr')).toEqual(french);
});

it('days are named in the language of the page', () => {
  expect(nameDay(date('2026-01-05'), 'en')).toBe('Monday, January 5th');
  expect(nameDay(date('2026-01-05'), 'fr')).toBe('Lundi 5 janvier');
});

describe('the day of a collection', () => {
  it.each([
    ['mardi 6 janvier', '2026-01-06'],
    ['MARDI 1er Août', '2026-08-01'],
    ['mar. 6 janv.', '2026-01-06'],
    ['jeudi 12 mars', '2026-03-12'],
    ['mercredi 3 juin', '2026-06-03'],
    ['vendredi 3 juillet', '2026-07-03'],
    ['lundi 9 février', '2026-02-09'],
    ['Tuesday, January 6', '2026-01-06'],
    ['Friday May 1st', '2026-05-01'],
    ['Wed 14 Oct', '2026-10-14'],
  ])('%s', (text, day) => {
    // In "mar. 6 janv." both mar and janv match a month; the last match wins, so January is read.
    expect(readDayInWords(text, 2026)).toEqual(date(day));
  });

  it('is none where the text names none', () => {
    expect(readDayInWords('every Tuesday', 2026)).toBeUndefined();
    // Day 30 runs over into March, and the changed month has the date refused.
    expect(readDayInWords('February 30', 2026)).toBeUndefined();
    const entry = { name: 'Glass', icon: '', color: '#D1FAFF', date: 'January 6' };
    // The entry without rRuleDate has no year, so only the second is kept.
    expect(readCollections([entry, { ...entry, rRuleDate: '2026-01-01' }])).toHaveLength(1);
  });
});

describe('the collections of a month', () => {
  const on = (day: string, fromTime?: string) => ({
    id: `${day} ${fromTime}`,
    date: date(`2026-${day}`),
    name: '',
    icon: '',
    color: '',
    fromTime,
  });
  // Flattens each group for comparison: [16] is a day without entries, [20, undefined] a day with
  // one entry that has no time.
  const list = (selected: string, entries: ReturnType<typeof on>[]) =>
    listMonth(entries, date(selected)).map((group) => [
      group.day.getDate(),
      ...group.entries.map(({ fromTime }) => fromTime),
    ]);

  it('run from the selected day on, which comes first without any too', () => {
    // The 10th lies before the selected day and 2 April after its month, so both drop out. The
    // 15th stays although 18:00 is selected, as the range starts at midnight.
    const entries = [on('03-20'), on('03-10'), on('03-15'), on('04-02')];
    expect(list('2026-03-15T18:00', entries)).toEqual([
      [15, undefined],
      [20, undefined],
    ]);
    expect(list('2026-03-16', entries)).toEqual([[16], [20, undefined]]);
    expect(list('2026-03-31', entries)).toEqual([[31]]);
  });

  it('of one day stand in the order of their times', () => {
    // Times are compared in minutes, 9:00 as 540 before 10:00 as 600, where text order would swap
    // them; no time counts as -1 and goes first.
    const entries = [on('03-15', '10:00'), on('03-15', '9:00'), on('03-15'), on('03-15', '07:30')];
    expect(list('2026-03-15', entries)).toEqual([[15, undefined, '07:30', '9:00', '10:00']]);
  });
});

it.each([
  ['https://town.example/a b?q=é&x=1#top', 'https://town.example/a%20b?q=%C3%A9&x=1#top'],
  ['https://town.example/a%20b/100%', 'https://town.example/a%20b/100%25'],
  [' www.town.example/parks', 'https://www.town.example/parks'],
  ['town.example:8080', 'https://town.example:8080'],
  ['mailto:info@town.example', undefined],
  ['javascript:alert(1)', undefined],
  ['', undefined],
  [undefined, undefined],
])('a resource at %s', (link, address) => {
  expect(resourceAddress(link)).toBe(address);
});

it('an embedded module is told once who comes, in which language and where from', () => {
  // The token holds signs that mean something in a query or in a replacement text, and must arrive
  // encoded. Of the two lang placeholders, only the first is filled.
  const visit = { token: 'a+b&$&', language: 'fr', stage: 'prod', now: 5 };
  expect(moduleAddress('https://m.example/?t={{token}}&l={{lang}}&again={{lang}}', visit)).toBe(
    'https://m.example/?t=a%2Bb%26%24%26&l=fr&again={{lang}}&env=prod&date=5',
  );
  expect(moduleAddress(undefined, visit)).toBeUndefined();
});
