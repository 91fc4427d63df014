import { omit } from '../values/omit';
import type { Town } from './town';
import { towns } from './towns';

const provinces = { QC: 'Québec', ON: 'Ontario' };

const plain = (value: string) =>
  value.normalize('NFD').replace(/\p{M}/gu, '').replace(/’/g, "'").toLowerCase().trim();

/** Streets run west to east, one below the other; house numbers grow along them. */
function addressAt(town: Town, street: number, number: number) {
  const name = town.streets[street];
  const spacing = town.reach / (town.streets.length + 1);
  return {
    unit: '',
    number: String(number),
    street: name,
    city: town.name,
    province: provinces[town.province],
    postCode: town.address.postCode,
    latitude: town.centre.lat + (street - (town.streets.length - 1) / 2) * spacing,
    longitude: town.centre.lon + ((number % 1000) / 1000 - 0.5) * town.reach,
  };
}

/** Numbers that exist for certain when none was typed. */
const knownNumbers = [12, 45, 108];

function search(words: string, city?: string) {
  const [, typed, street] = /^(?:(\d+)[\s,]+)?(.*)$/.exec(plain(words)) ?? [];
  if (!street) return [];
  const numbers = typed ? [Number(typed)] : knownNumbers;
  return towns
    .filter((town) => !city || plain(town.name).includes(plain(city)))
    .flatMap((town) =>
      town.streets.flatMap((name, index) => {
        const whole = plain(`${name} ${town.name}`);
        const matches = street.split(/[\s,]+/).every((word) => whole.includes(word));
        return matches ? numbers.map((number) => addressAt(town, index, number)) : [];
      }),
    )
    .slice(0, 12);
}

/** The search by text names the street differently, and knows no units. */
export const searchByText = (query: string) =>
  search(query).map((address) => ({ ...omit(address, 'unit', 'street'), streetName: address.street }));

interface Criteria {
  streetAddress: string;
  city: string;
  postCode: string;
  unit?: string;
}

export const searchByCriteria = ({ streetAddress, city, unit }: Criteria) =>
  search(streetAddress, city).map((address) => ({ ...address, unit: unit ?? '' }));

/** An address that the register does not hold, as it was typed. */
export function asTyped({ streetAddress, city, postCode, unit }: Criteria) {
  const [, number = '', street = streetAddress] = /^(\d+)\s+(.*)$/.exec(streetAddress.trim()) ?? [];
  return {
    unit: unit ?? '',
    number,
    street,
    city,
    province: 'Québec',
    postCode,
  };
}

export function nearestAddresses(latitude: number, longitude: number) {
  return towns
    .flatMap((town) =>
      town.streets.flatMap((_, street) =>
        [10, 250, 500, 750, 990].map((number) => addressAt(town, street, number)),
      ),
    )
    .map((address) => ({
      address,
      distance: Math.hypot(address.latitude - latitude, address.longitude - longitude),
    }))
    .filter(({ distance }) => distance < 0.2)
    .sort((one, other) => one.distance - other.distance)
    .slice(0, 5)
    .map(({ address }) => address);
}
