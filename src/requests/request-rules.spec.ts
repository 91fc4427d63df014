/*
 * Pins down the pure functions of request-rules with tables of cases: what a tab lists, which
 * known state applies, the defaults of a category, the days a request may take, map positions,
 * colours and address lines. Each case builds plain records and compares the return value, so
 * nothing is mocked and the order of the cases does not matter.
 */
import { type CitizenRequest, RequestStateId } from '@models';
import * as rules from './request-rules';

/**
 * The changes are spread last and so win over the defaults. A case names just the fields it is
 * about, and a request belongs to 'me' unless it says otherwise.
 */
const request = (changes: Partial<CitizenRequest>): CitizenRequest => ({
  _id: 'r',
  requestId: 1,
  user: 'me',
  description: '',
  createdAt: '2024-03-05T12:00:00Z',
  ...changes,
});

/**
 * An empty search and empty lists restrict nothing, so a row of the table below changes one
 * condition at a time.
 */
const everything = { tab: 'public', userId: 'me', searchTerm: '', categories: [], statuses: [] } as const;

describe('what a tab lists', () => {
  const requests = [
    request({ _id: 'mine, private', isPrivate: true, description: 'A Pothole', category: { _id: 'road' } }),
    request({ _id: 'mine', subject: 'Lamp', category: { _id: 'light' } }),
    request({ _id: 'theirs', user: 'other', isPrivate: false, category: { _id: 'road' } }),
    request({ _id: 'theirs, private', user: 'other', isPrivate: true }),
    request({ _id: 'unsorted', user: 'other', isPrivate: null }),
  ];

  // In public, the citizen's own private request is hidden too, while null or an absent isPrivate
  // counts as public. 'POT' is lowered and found in 'a pothole'; ' lamp' keeps its blank and so
  // misses 'lamp'. With categories chosen, 'unsorted' drops out for having none.
  it.each<[string, Partial<rules.RequestFilter>, string[]]>([
    ['never what others filed privately', {}, ['mine', 'theirs', 'unsorted']],
    ['all of the citizen’s own', { tab: 'my' }, ['mine, private', 'mine']],
    ['words of subject or description', { tab: 'my', searchTerm: 'POT' }, ['mine, private']],
    ['blanks as typed', { tab: 'my', searchTerm: ' lamp' }, []],
    ['any chosen category', { categories: ['road', 'light'] }, ['mine', 'theirs']],
    ['filters only in public', { tab: 'my', categories: ['road'] }, ['mine, private', 'mine']],
  ])('%s', (_, filter, expected) => {
    const listed = rules.filterRequests(requests, { ...everything, ...filter });
    expect(listed.map(({ _id }) => _id)).toEqual(expected);
  });
});

// The type goes before the _id, which counts only when the type is null or undefined. An unknown
// type therefore gives undefined, even beside a known _id.
it.each([
  [{ _id: RequestStateId.Completed, type: null }, RequestStateId.Completed],
  [{ _id: 'own', type: RequestStateId.Pending }, RequestStateId.Pending],
  [{ _id: RequestStateId.Completed, type: 'unknown' }, undefined],
])('a state %o stands for %s', (state, expected) => {
  expect(rules.baseStateOf({ name: '', color: '', ...state })).toBe(expected);
});

it('fills in what a category lacks, and takes no days for none', () => {
  expect(rules.normaliseCategory({ _id: 'a', slaInDays: 0, subCategories: null })).toMatchObject({
    name: '',
    icon: 'icon-map-marker',
    color: '#000000',
    order: 0,
    slaInDays: null,
    subCategories: [],
  });
});

// Zero days of its own is an answer here and hides the category's 10; null and undefined fall
// through to it.
it.each([
  [3, 10, 3],
  [null, 10, 10],
  [0, 10, 0],
  [undefined, null, null],
])('a subcategory of %s days in a category of %s takes %s', (own, general, expected) => {
  expect(rules.getSlaInDays({ slaInDays: general }, { slaInDays: own })).toBe(expected);
});

// The longitude comes first in the pair. Anything but two finite numbers gives no position, so a
// third value is refused as well.
it.each([
  [[-71.2, 46.8], { lat: 46.8, lng: -71.2 }],
  [[-71.2, 46.8, 10], undefined],
  [[NaN, 46.8], undefined],
  [[], undefined],
])('coordinates %j are the place %o', (coordinates, expected) => {
  expect(rules.positionOf(request({ location: { geometry: { coordinates } } }))).toEqual(expected);
});

// Each channel moves 0.8 of its distance to 255: 0x33 is 51, 51 + 0.8 × 204 = 214.2, rounded to
// 214 or d6. No colour gives the fixed grey.
it('lightens colours for pins and chips', () => {
  const pins = ['#3366cc', '#000000', '#ff3b30', '#333333', undefined].map(rules.getMarkerBackgroundColor);
  expect(pins).toEqual(['#d6e0f5', '#cccccc', '#ffd8d6', '#d6d6d6', '#f5f5f5']);
  expect(rules.getChipBackgroundColor('#4caf50')).toBe('rgba(76, 175, 80, 0.15)');
  expect(rules.getChipBackgroundColor('red')).toBe('rgba(255, 59, 48, 0.15)');
});

// Blank parts leave no stray commas, and the ready-made line is used where there is no street.
it.each([
  [
    { number: '12', streetName: 'Main Street', city: 'Springfield', province: 'QC', postCode: 'H0H 0H0' },
    '12, Main Street, Springfield, QC, H0H 0H0',
  ],
  [{ city: 'Springfield' }, 'Springfield'],
  [{ city: 'Springfield', formattedAddress: '12 Main Street Springfield' }, '12 Main Street Springfield'],
  [{ number: '', city: '' }, ''],
])('the address %o reads "%s"', (address, expected) => {
  expect(rules.getFormattedAddress(request({ location: { address } }))).toBe(expected);
});
