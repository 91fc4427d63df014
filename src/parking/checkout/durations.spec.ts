import { PaymentMethodType } from '@models';
import { Edition } from '../editions';
import {
  convertMinutesToHMM,
  labelledDurations,
  listedDurations,
  offerOf,
  periodOf,
  universityDurations,
} from './durations';
import { computePrice } from './price';
import { cardlessPaymentOf, cardPaymentOf, checkoutOf, type Purchase, startingAt } from './purchase';

const words = { hour: 'hour', hours: 'hours' };
const at = (time: string) => Date.parse(`2026-03-05T${time}:00-05:00`);
const iso = (time: number) => new Date(time).toISOString();

describe('durations', () => {
  it.each([
    [0, '0 hours'],
    [15, '15 minutes'],
    [60, '1 hour '],
    [75, '1h15'],
    [120, '2 hours'],
    [125, '2h05'],
  ])('writes %d minutes as "%s"', (minutes, text) => {
    expect(convertMinutesToHMM(minutes, words)).toBe(text);
  });

  it('offers nothing that lasts no time or has ended', () => {
    const keys = (options: { hourValue: string }[]) => options.map(({ hourValue }) => hourValue);
    expect(keys(listedDurations({ '0.00': '', 8: '', 4: '' }, words))).toEqual(['4', '8']);
    expect(keys(labelledDurations({ 4: '1 h', 99: 'Rest' }, at('20:59')))).toEqual(['4', '99']);
    expect(keys(labelledDurations({ 4: '1 h', 99: 'Rest' }, at('21:00')))).toEqual(['4']);
    expect(universityDurations({ 4: '1 heure', 9: 'Toujours' })).toEqual([
      { viewValue: '1 heure', hourValue: '4', timeValue: '1' },
    ]);
  });

  const info = {
    current: { id: 1, price: 2, description: 'Payant', futureBuy: 0 },
    paidTime: { 4: '' },
    nextPaytime: { timeStart: iso(at('09:00')), price: 3 },
    futureTimePeriod: { 8: '' },
  };
  const free = { ...info, current: { ...info.current, futureBuy: 1 } };

  it.each([
    ['the handed-over schedule at the zone’s rate', info, { tessaSchedule: { 2: '' } }, [{ 2: '' }, 0.75]],
    ['the schedule of now, for more time', info, { endTime: 5 }, [{ 4: '' }, 0.5, 5]],
    [
      'the next paid period while parking is free',
      free,
      { tessaSchedule: { 2: '' } },
      [{ 8: '' }, 0.75, at('09:00')],
    ],
    ['no time that is already paid', free, { endTime: at('10:00') }, [{ 8: '' }, 0.75, at('10:00')]],
  ])('sells %s', (_, answer, known, [durations, payRate, start]) => {
    expect(offerOf(answer, { prix: 0.75, ...known })).toEqual({ durations, payRate, start });
  });

  it.each([
    ['by quarters of an hour', { hourValue: '5' }, at('15:15')],
    ['to the end of the day', { hourValue: '99' }, at('21:00')],
    ['by the university’s hours', { hourValue: '40', timeValue: '24' }, at('14:00') + 24 * 3600_000],
  ])('lasts %s', (_, option, end) => {
    expect(periodOf({ viewValue: '', ...option }, at('14:00'))).toEqual({ start: at('14:00'), end });
  });
});

describe('records of a purchase', () => {
  const purchase = (terms: Partial<Parameters<typeof computePrice>[0]>): Purchase => ({
    edition: Edition.General,
    user: 'u',
    organisationName: 'Lorimont',
    zone: 'Centre ',
    plate: 'abc 12',
    units: 8,
    hours: 0,
    period: { start: at('14:00'), end: at('16:00') },
    price: computePrice({ edition: Edition.General, payRate: 0.75, units: 8, ...terms }),
    free: terms.free,
    promoCode: null,
    isRestOfDay: false,
  });
  const card = { token: 't', cardType: 'visa', retainCard: true };

  it('by card', () => {
    expect(cardPaymentOf(purchase({}), card)).toMatchObject({
      totalAmount: 6.52,
      totalTaxAmount: 0.85,
      serviceFees: 0.45,
      reference: 't',
      items: [{ amount: 5.22, start: '2026-03-05T19:00:00.000Z', zone: 'Centre ', licensePlate: 'ABC12' }],
    });
    const checkout = checkoutOf(purchase({}));
    expect(checkout).toMatchObject({ fVehicules: 'ABC12', fValue: 8, checkFreeParking: 0, fMontant: 0 });
    expect([checkout.fPrixReel, checkout.fPrixProrata]).toEqual([expect.closeTo(6.518526, 6), 6]);
  });

  it.each([
    ['the balance', { balance: 10 }, PaymentMethodType.PREPAID, [6, 0.78, 5.22], [-5.998526, 0]],
    [
      'the balance after a free hour',
      { balance: 10, free: 'hour' as const },
      PaymentMethodType.PREPAID,
      [3, 0.39, 2.61],
      [-3, 2],
    ],
    ['nobody on a free day', { free: 'day' as const }, PaymentMethodType.FREE, [0, 0, 0], [0, 1]],
  ])('paid by %s', (_, terms, method, amounts, [taken, free]) => {
    const sent = cardlessPaymentOf(purchase(terms));
    expect(sent.method).toBe(method);
    const { totalAmount, totalTaxAmount, items } = sent.payment;
    expect([totalAmount, totalTaxAmount, items[0]?.amount]).toEqual(amounts);
    const { fMontant, checkFreeParking } = checkoutOf(purchase(terms));
    expect([fMontant, checkFreeParking]).toEqual([expect.closeTo(taken as number, 6), free]);
  });

  it.each([
    ['a bought time moves', {}, '17:30', '19:30'],
    [
      'a free morning lasts as long as is recorded for it',
      { free: 'day' as const, units: 16 },
      '09:00',
      '13:00',
    ],
    ['a free day is over in the evening', { free: 'day' as const, units: 16 }, '17:30', '21:00'],
    ['the rest of the day ends when it ends', { isRestOfDay: true, units: 16 }, '15:00', '21:00'],
  ])('%s', (_, terms, start, end) => {
    const chosen = { ...purchase({}), ...terms, period: { start: at('08:50'), end: at('21:00') } };
    expect(startingAt(chosen, at(start)).period).toEqual({ start: at(start), end: at(end) });
  });

  it('never names a plate where none is asked for', () => {
    const { items } = cardPaymentOf({ ...purchase({}), edition: Edition.Tessaloup }, card);
    expect(items[0]).not.toHaveProperty('licensePlate');
  });
});
