/*
 * Pins down the rules for classic requests: where a request lies on the map, how an address reads
 * on one line, which profile fields still block a request, and which files pass as pictures. The
 * rules are plain functions, so the cases call them directly without an Angular test bed.
 */
import { type ClassicRequest, ProfileField, RequestStatus, type UserProfile } from '@models';
import * as rules from './request-rules';

/**
 * Members come last in the spread, so a case states only what it is about and overrides the
 * defaults.
 */
const request = (members: Partial<ClassicRequest>): ClassicRequest => ({
  requestNum: '7',
  category: { name: 'Roads' },
  subject: { name: 'Pothole' },
  description: '',
  status: RequestStatus.SENT,
  updated_at: '',
  ...members,
});

it('places a request by its address, else by where it was located', () => {
  // The pair holds longitude first, then latitude, the reverse of how a place is written: [-73.6,
  // 45.5] must come out as lat 45.5 and lng -73.6.
  const localisation = { coordinates: [-73.6, 45.5] as [number, number] };
  const address = { latitude: 45.4, longitude: -73.5 };
  expect(rules.placeOfRequest(request({ address, localisation }))).toEqual({ lat: 45.4, lng: -73.5 });
  expect(rules.placeOfRequest(request({ address: { city: 'A' }, localisation }))).toEqual({
    lat: 45.5,
    lng: -73.6,
  });
  // Neither source gives coordinates, so there is no place at all rather than one at zero.
  expect(rules.placeOfRequest(request({ address: { city: 'A' } }))).toBeUndefined();
});

// Commas follow the unit, street, city and province, but not the number. So "123" and a post code
// are joined by a blank alone, and a line that ends with the city loses its last comma.
it.each([
  [
    {
      unit: '4',
      number: '123',
      street: 'Main Street',
      city: 'Springfield',
      province: 'QC',
      postCode: 'H0H 0H0',
    },
    '#4, 123 Main Street, Springfield, QC, H0H 0H0',
  ],
  [{ number: '123', postCode: 'H0H 0H0' }, '123 H0H 0H0'],
  [{ number: '123', streetName: 'Main Street', city: 'Springfield' }, '123 Main Street, Springfield'],
  [undefined, ''],
])('writes the address %j as "%s"', (address, line) => {
  expect(rules.describeAddress(address)).toBe(line);
});

describe('the profile that a request needs', () => {
  // This profile lacks nothing; each case below spreads its changes over it.
  const whole = {
    birthDate: '1984-05-17',
    firstName: 'Ada',
    lastName: 'Roy',
    email: 'ada@example.com',
    sex: 'female',
    addresses: [{ city: 'Kestrin' }],
  };
  const { SEX, BIRTHDATE, EMAIL } = ProfileField;

  // Names and e-mail are reported when missing but do not block a request; birth date, sex and
  // address do. A hidden field is not reported, whereas the address is checked whatever is hidden.
  it.each([
    ['everything', {}, [], [], true],
    ['no names and no e-mail', { firstName: '', email: '' }, [], ['firstName', 'email'], true],
    ['no sex', { sex: undefined }, [BIRTHDATE], ['sex'], false],
    ['no sex where it is hidden', { sex: undefined }, [SEX], [], true],
    ['no address', { addresses: [], email: '' }, [EMAIL], ['address'], false],
  ])('has %s', (_, changes, hidden, missing, isEnough) => {
    const found = rules.findMissingFields({ ...whole, ...changes } as unknown as UserProfile, hidden);
    expect(found).toEqual(missing);
    expect(rules.mayFileRequest(found)).toBe(isEnough);
  });
});

// Extension and type must both fit: "picture" has the right type but no extension, and "a.JPG"
// passes because the name is lowercased first.
it.each([
  ['a.JPG', 'image/jpeg', true],
  ['a.png', 'image/png', true],
  ['a.bmp', 'image/bmp', false],
  ['picture', 'image/png', false],
  ['a.pdf', 'application/pdf', false],
])('takes %s of type %s as a picture: %s', (name, type, isTaken) => {
  expect(rules.isPicture(new File([], name, { type }))).toBe(isTaken);
});
