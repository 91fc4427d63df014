/*
 * Checks computePrice against a table of cases, then the rounding of toCents. A case names the
 * terms that differ from a common parking and the amounts it cares about; the rest of the result
 * goes unchecked.
 */
import { toCents } from '@core/services/payment/to-cents';
import { Edition } from '../editions';
import { computePrice, type PriceTerms } from './price';

const { General, Tessaloup, Qora, Orlac } = Edition;

/**
 * The defaults make 8 units at 0.75, a price of 6. Terms given by a case replace them, as units: 4
 * brings the price to 3.
 */
const price = (terms: Partial<PriceTerms>) =>
  computePrice({ edition: General, payRate: 0.75, units: 8, ...terms });

describe('the price of a parking', () => {
  // In the first case, 6 / 1.14975 gives 5.218526. The fee is 0.6 / 1.14975 = 0.521853, or
  // 0.453884 before taxes, kept as 0.45; its tax of 0.07 joins 0.781474 to make 0.85. The two
  // cases around 5 dollars show that the flat fee still holds at exactly 5.
  it.each<[string, Partial<PriceTerms>, Partial<ReturnType<typeof price>>]>([
    [
      'two hours',
      {},
      {
        prixSansTaxes: 5.218526,
        fraisdeServices: 0.45,
        taxes: 0.85,
        tps: 0.283426,
        tvq: 0.565435,
        prixTotal: 6.068526,
        prixFinal: 6.518526,
      },
    ],
    ['by space number', { edition: Tessaloup }, { fraisdeServices: 0.19, taxes: 0.81, prixFinal: 6.218526 }],
    ['at the university', { edition: Qora }, { fraisdeServices: 0.23, prixFinal: 6.258526 }],
    ['with a promotion', { edition: Qora, promoPercentage: 0.2 }, { prixFinal: 5.006821 }],
    ['with everything off', { edition: Qora, promoPercentage: 1 }, { prixFinal: 0, isFree: false }],
    ['one hour', { units: 4 }, { fraisdeServices: 0.22, taxes: 0.42, prixFinal: 3.249263 }],
    ['just 5 dollars', { payRate: 1.25, units: 4 }, { fraisdeServices: 0.22 }],
    ['a cent more', { payRate: 5.01, units: 1 }, { fraisdeServices: 0.38 }],
    [
      'from the balance',
      { edition: Tessaloup, balance: 10 },
      { taxes: 0.78, fraisdeServices: 0, prixTotal: 5.998526, prixFinal: 0, fromBalance: 5.998526 },
    ],
    [
      'from a balance that runs out',
      { edition: Tessaloup, balance: 2.5 },
      { prixFinal: 3.498526, fromBalance: 2.5 },
    ],
    [
      'after a free hour',
      { free: 'hour' },
      {
        prixTotal: 6,
        prixFinal: 3,
        prixSansTaxes: 2.609263,
        taxes: 0.390737,
        tps: 0.130463,
        tvq: 0.260274,
        fraisdeServices: 0,
        isFree: false,
      },
    ],
    [
      'after a free hour, from the balance',
      { edition: Orlac, free: 'hour', balance: 10 },
      { prixFinal: 0, fromBalance: 3, isFree: false },
    ],
    ['within the free hour', { free: 'hour', units: 3 }, { prixFinal: 0, isFree: true }],
    ['on a free day', { free: 'day', balance: 9 }, { isFree: true, fromBalance: 0 }],
  ])('%s', (_, terms, expected) => {
    const actual = price(terms);
    for (const [name, amount] of Object.entries(expected)) {
      const found = actual[name as keyof typeof actual];
      // Amounts keep fractions of a cent, so they are compared to six decimals; isFree must match
      // exactly.
      if (typeof amount === 'number') expect(found, name).toBeCloseTo(amount, 6);
      else expect(found, name).toBe(amount);
    }
  });

  it('rounds to the cent as numbers are stored', () => {
    // 1.005 is stored slightly below its written value and so goes down to 1, while 0.125 is exact
    // and goes up.
    expect([0.125, 1.005, 0.453884].map(toCents)).toEqual([0.13, 1, 0.45]);
  });
});
