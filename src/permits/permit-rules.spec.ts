import { toCents } from '@core/services/payment/to-cents';
import type { Vehicle } from '@features/parking';
import type { BasketItem, NewPermitOffer, Permit } from './permit-records';
import * as rules from './permit-rules';

const vehicle = (id: number): Vehicle => ({
  id,
  make: 'Honda',
  model: 'Civic',
  year: 2019,
  plate: `P${id}`,
  favorite: 0,
  order: 0,
});
const vehicles = [3, 7, 37].map(vehicle);
const line = (changes: Partial<BasketItem>) => changes as BasketItem;
const offer = (changes: Partial<NewPermitOffer>) => changes as NewPermitOffer;

describe('money', () => {
  it.each([
    [100, '86.98', '4.35', '8.68', 100, 13.02],
    [150, '130.46', '6.52', '13.01', 150, 19.54],
    [0, '0.00', '0.00', '0.00', 0, 0],
  ])('draws the taxes out of a basket of %d', (price, subtotal, tps, tvq, total, taxes) => {
    const amounts = rules.basketAmounts(price);
    expect([amounts.priceWithoutTaxes, amounts.tps, amounts.tvq].map((amount) => amount.toFixed(2))).toEqual([
      subtotal,
      tps,
      tvq,
    ]);
    expect(toCents(amounts.finalPrice)).toBe(total);
    expect(amounts.taxes).toBe(taxes);
  });

  it('takes the taxes of a single permit from its whole price', () => {
    expect(rules.permitTax(100)).toBe(14.98);
  });

  it.each([
    ['0', 'En Attente', undefined],
    ['120.50', '120.50 $', 120.5],
    [null, null, undefined],
  ])('reads the price %s', (price, text, amount) => {
    expect(rules.priceText(price)).toBe(text);
    expect(rules.amountOf(text)).toBe(amount);
  });

  it.each<[string, boolean, Partial<BasketItem>[]]>([
    ['two lines of its zones', true, [zone(2, 'Annuel'), zone(2, 'Trimestriel')]],
    ['a line of another zone', false, [zone(2, 'Annuel'), zone(4, 'Annuel')]],
    ['a line of another period', false, [zone(1, 'Mensuel'), zone(1, 'Annuel')]],
    ['a line outside all zones', false, [{ periode: 'Annuel' }]],
    ['such a line beside a good one', true, [{ periode: 'Mensuel' }, zone(1, 'Annuel')]],
    ['a line whose zone is not set', true, [{ sousGroup: null, periode: 'Annuel' }]],
  ])('the payroll and a basket with %s', (_case, expected, basket) => {
    expect(rules.canPayrollPayBasket(basket.map(line))).toBe(expected);
  });

  it.each([
    [{ sousGroup: 2, periode: 'Trimestriel' }, true],
    [{ sousGroup: 3, periode: 'Annuel' }, false],
    [{ sousGroup: 1, periode: 'Mensuel' }, false],
    [{ sousGroup: null, periode: 'Annuel' }, false],
    [{ periode: 'Annuel' }, false],
  ])('the payroll and the permit %j', (permit, expected) => {
    expect(rules.canPayrollPayPermit(permit)).toBe(expected);
  });

  function zone(sousGroup: number, periode: string) {
    return { sousGroup, periode };
  }
});

describe('vehicles', () => {
  it.each([
    ['3 , 7', ['P3', 'P7']],
    ['37', ['P37']],
    ['3', ['P3']],
    ['P9 | Honda | Civic | 2019', ['P9 | Honda | Civic | 2019']],
    ['', []],
  ])('of the basket line "%s"', (plate, plates) => {
    expect(rules.platesOf(plate, vehicles)).toEqual(plates);
  });

  it.each([
    ['3, 37', [3, 37]],
    [' 7 ,,99', [7]],
    [null, []],
  ])('of the permit with "%s"', (fVehicules, ids) => {
    const entry = rules.toPermitEntry({ fVehicules, fprix: '0' } as Permit, vehicles);
    expect(entry.vehicle.map(({ id }) => id)).toEqual(ids);
  });

  it('drops the earliest tick beyond the limit, and remembers the order', () => {
    const ticks = [0, 1, 2, 1, 1].reduce<number[]>((all, next) => rules.toggleTick(all, next, 2), []);
    expect(ticks).toEqual([2, 1]);
    expect(rules.toggleTick([0], 1, rules.vehicleLimit('Zone ROUGE P1'))).toEqual([1]);
  });
});

describe('the catalogue', () => {
  it('groups the offers where their category first occurs', () => {
    const offers = ['B', 'A', 'B'].map((category, index) => offer({ category, name: String(index) }));
    expect(rules.groupByCategory(offers)).toEqual([
      { category: 'B', item: [offers[0], offers[2]] },
      { category: 'A', item: [offers[1]] },
    ]);
  });

  it('counts the lines of an offer, whatever their blanks', () => {
    const basket = ['Zone  VERTE', 'ZoneVERTE', 'zone verte'].map((name) => line({ name }));
    expect(rules.countInBasket(offer({ name: 'Zone VERTE' }), basket)).toBe(2);
  });

  it.each([
    [{ Eligible: 1, maxQtyRenew: 3 }, 'renew'],
    [{ Eligible: 1, maxQtyRenew: 0 }, 'sales'],
    [{ Eligible: 0, maxQtyRenew: 3 }, 'sales'],
  ])('sells %j in the window of the %s', (changes, start) => {
    const dates = { DateSalesStart: 'sales', DateRenewStart: 'renew' };
    expect(rules.salesWindow(offer({ ...changes, ...dates })).start).toBe(start);
  });
});

it.each([
  [900, '15:00'],
  [61, '01:01'],
  [5, '00:05'],
  [0, '00:00'],
  [6000, '00:00'],
])('%d seconds read as %s', (seconds, text) => {
  expect(rules.formatCountdown(seconds)).toBe(text);
});

describe('an order', () => {
  const permit = (id: number, changes: Partial<Permit> = {}) => ({ id, name: 'A', ...changes }) as Permit;
  const lines = ['A', 'A', 'B 1'].map((name) => ({ name }));
  const newB = permit(4, { name: 'B  1' });

  it.each<[string, object, boolean, Permit[]]>([
    ['of a basket, with old permits', {}, false, [permit(1), permit(1), newB]],
    ['of a basket, with its new permits', {}, true, [permit(1), permit(2), permit(3), newB]],
    ['of a basket, with fewer', {}, false, [permit(2), newB]],
    ['of a basket, with other new permits', {}, false, [permit(2), permit(3), permit(4)]],
    ['of a requested permit', { permitID: '1' }, false, [permit(1, { fStatut: 'En attente de paiement' })]],
    ['of a paid permit', { permitID: '1' }, true, [permit(1, { fStatut: 'Actif' })]],
    ['of a permit that is not there', { permitID: 9 }, false, [permit(1)]],
    ['of a renewal', renewal(), false, [permit(1, { fStatut: 'Actif' })]],
    ['of a renewal that is done', renewal(), true, [permit(1, { fAlreadyRenewed: true })]],
  ])('%s', (_case, params, expected, permits) => {
    expect(rules.hasArrived({ params: { ...params }, lines }, ['1'], permits)).toBe(expected);
  });

  function renewal() {
    return { action: 'addRenewPermit', permitID: 1 };
  }
});
