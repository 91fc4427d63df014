/*
 * Pins down how addresses become text and how a choice becomes the record that is sent. The tables
 * feed formatAddress and parseAddress with whole, partial and empty input, and the last group runs
 * prepareLocation on top of them.
 */
import * as rules from './location-rules';

const elm = { number: '120', streetName: 'Elm', typeStreet: 'Street', city: 'Riverside', province: 'QC' };
const town = { city: 'Riverside', province: 'QC' };

// The unit "3" turns into "3-" and is joined to the number with a space. In the second row the
// empty streetName gives way to street, whose outer spaces are trimmed.
it.each([
  [{ ...elm, unit: '3', postCode: 'A1A 1A1' }, '3- 120 Elm Street Riverside QC A1A 1A1'],
  [{ ...elm, streetName: '', street: ' Oak ' }, '120 Oak Street Riverside QC'],
  [{ city: 'Riverside' }, 'Riverside'],
  [undefined, ''],
])('people read %o as "%s"', (address, expected) => {
  expect(rules.formatAddress(address)).toBe(expected);
});

// Without province and postCode the third part is a lone space, so the joined line ends in a comma
// and two spaces. The pattern for a final comma with one space does not match that, and the comma
// stays. Of an array the first entry alone counts, and a string that is not blank comes back
// untrimmed.
it.each([
  [
    { number: '12', street: 'Elm Street', city: 'Riverside', province: 'QC', postCode: 'A1A 1A1' },
    '12 Elm Street, Riverside, QC A1A 1A1',
  ],
  [{ number: '12', street: 'Elm Street', city: 'Riverside' }, '12 Elm Street, Riverside,'],
  [[{ city: 'Riverside', province: 'QC' }, { city: 'Elsewhere' }], 'Riverside, QC'],
  [' 12 Elm ', ' 12 Elm '],
  ['  ', undefined],
  [[], undefined],
  [null, undefined],
])('a position that is answered with %j lies at "%s"', (answer, expected) => {
  expect(rules.parseAddress(answer)?.formattedAddress).toBe(expected);
});

it('leaves out what the position lookup does not know', () => {
  // JSON.parse gives an untyped value, which lets null past the address types.
  const answer = JSON.parse('{"number":null,"street":"Route 9","city":"Riverside","province":null}');
  expect(rules.parseAddress(answer)?.formattedAddress).toBe('Route 9, Riverside,');
});

describe('the place that is sent', () => {
  // The parts that come out as empty strings when the source is a single line of text.
  const empty = {
    number: '',
    street: '',
    streetName: '',
    typeStreet: '',
    direction: '',
    unit: '',
    postCode: '',
  };
  const { lat: latitude, lng: longitude } = rules.defaultLocation;

  it('has the home’s words and the town’s name, longitude first', () => {
    const address = '12 Elm Street Riverside QC A1A 1A1';
    expect(rules.prepareLocation({ id: 'home', address, latitude: 46, longitude: -71 }, town)).toEqual({
      type: 'home',
      geometry: { type: 'Point', coordinates: [-71, 46] },
      address: { ...empty, ...town, formattedAddress: address, country: 'Canada' },
    });
  });

  it('has the parts of an address that was picked, and is in Canada', () => {
    // The country is set after the picked fields are spread, so "FR" gives way to "Canada".
    const picked = rules.describePicked({ ...elm, country: 'FR' });
    const option = { id: 'manual', latitude: 46, longitude: -71, originalAddressData: picked } as const;
    expect(rules.prepareLocation(option, { city: 'Other' })).toMatchObject({
      type: 'address',
      address: { ...elm, street: 'Elm', country: 'Canada', formattedAddress: '120 Elm Street Riverside QC' },
    });
  });

  it('is none where the map merely opened, but may be a home there', () => {
    // Both coordinates equal the default ones here, and that rules out every choice but home.
    expect(rules.prepareLocation({ id: 'actual', address: 'x', latitude, longitude }, town)).toBeUndefined();
    expect(rules.prepareLocation({ id: 'home', address: 'x', latitude, longitude }, town)).toBeDefined();
    expect(
      rules.prepareLocation({ id: 'home', address: 'x', latitude: null, longitude }, town),
    ).toBeUndefined();
  });
});
