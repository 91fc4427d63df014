import type { FastifyInstance } from 'fastify';
import { dailySchedule, plateDurations, promotions, zoneInfo, zonesOf } from '../../data/parking-zones';
import type { Checkout, Parking, ParkingAccount } from '../../data/vendor';
import { towns } from '../../data/towns';
import { courtesies, isListed } from '../../platform/courtesies';
import { notFound, Refusal, signInNeeded } from '../../platform/errors';
import { body, filled } from '../../platform/schema';
import { personById } from '../../platform/people';
import { languageOf, text } from '../../values/text';
import { readSession } from '../../platform/tokens';
import { type Payment, settle } from '../../routes/payments';
import { done } from '../../platform/done';
import { inTexts } from './answers';
import { needsCitizen, needsServiceToken, type OfUser, vendorAccount } from './access';

interface OfOrganisation {
  Params: OfUser['Params'] & { organisation: string };
}

interface OfZone {
  Params: OfOrganisation['Params'] & { zone: string };
}

interface ParkingItem {
  start: string;
  end: string;
  zone: string;
  licensePlate?: string;
}

const quarter = 15 * 60_000;

/** The list lags behind; whoever shows it looks at the ends. */
const listedAfterEnd = 16 * quarter;

const checkoutBody = body({
  data: {
    type: 'object',
    required: [
      'fVehicules',
      'fNuvikIdentifiant',
      'fLocalisationTxt',
      'fMontant',
      'fValue',
      'fTimeValid',
      'fPrixReel',
    ],
    properties: {
      fVehicules: filled,
      fLocalisationTxt: filled,
      fMontant: { type: 'number', maximum: 0 },
      fTimeValid: { type: 'number' },
      fPrixReel: { type: 'number', minimum: 0 },
    },
  },
});

function accountOf({ user, organisation }: OfOrganisation['Params']): ParkingAccount {
  if (!towns.some(({ name }) => name === organisation)) throw notFound();
  return (vendorAccount(user).parking[organisation] ??= { prepaid: 0, parkings: [], history: [] });
}

const cents = (amount: number) => Math.round(amount * 100) / 100;

const clockTime = (time: number) =>
  new Date(time).toLocaleTimeString('en-GB', {
    hour: '2-digit',
    minute: '2-digit',
    timeZone: 'America/New_York',
  });

const timeUntil21 = (time: number) => {
  const [hours = 0, minutes = 0] = clockTime(time).split(':').map(Number);
  return ((21 - hours) * 60 - minutes) * 60_000;
};

/** A resident's free day ends at 21:00; clocks may change before. */
function eveningOf(time: number) {
  const evening = time + timeUntil21(time);
  return evening + timeUntil21(evening);
}

function takeFromBalance(account: ParkingAccount, amount: number) {
  if (cents(account.prepaid + amount) < 0) {
    throw new Refusal(409, text('The balance is too low.', 'Le solde est insuffisant.'));
  }
  account.prepaid = cents(account.prepaid + amount);
}

const isRepeated = (
  { parkings }: ParkingAccount,
  { zone, vehicules, from }: Omit<Parking, 'id' | 'paidAt'>,
) =>
  courtesies.knowsRepeats &&
  parkings.some(
    (parking) => parking.zone === zone && parking.vehicules === vehicules && parking.from === from,
  );

function park(account: ParkingAccount, parking: Omit<Parking, 'id' | 'paidAt'>) {
  account.parkings.push({ id: Math.floor(Math.random() * 1e9), paidAt: Date.now(), ...parking });
  account.history.unshift({
    zone: parking.zone,
    timeStart: clockTime(parking.from),
    timeEnd: clockTime(parking.to),
    price: cents(parking.price),
    prepaid: 0,
    date: new Date().toISOString(),
  });
}

export function parkingRoutes(app: FastifyInstance) {
  const organisation = '/api/vesk/user/:user/organisation/:organisation';
  const ofCitizen = { onRequest: needsCitizen };
  const inName = { onRequest: needsServiceToken };

  app.get<OfOrganisation>(`${organisation}/parking/zone`, ofCitizen, async ({ params }) =>
    inTexts(zonesOf(params.organisation)),
  );

  app.get<OfZone>(`${organisation}/parking/zone/:zone`, ofCitizen, async ({ params }) =>
    inTexts(zoneInfo(params.organisation, params.zone)),
  );

  app.get<OfZone>(`${organisation}/parking/zone/:zone/:plate`, ofCitizen, async () => plateDurations());

  app.get<{ Params: OfOrganisation['Params'] & { code: string } }>(
    `${organisation}/parking/promo/:code`,
    ofCitizen,
    async ({ params }) =>
      inTexts({ message: promotions[params.code.trim().toUpperCase()] ?? { promoIsHappening: false } }),
  );

  app.post<OfOrganisation>(organisation, inName, async ({ params }) => {
    const { prepaid, parkings, history } = accountOf(params);
    return inTexts({
      prepaid,
      history,
      activeParking: parkings
        .filter(({ to, paidAt }) => to > Date.now() - listedAfterEnd && isListed(paidAt))
        .map(({ id, zone, vehicules, from, to, paidAt }) => ({
          id,
          zone,
          vehicules,
          fDateValidFrom: from,
          fDateValidTo: new Date(to).toISOString(),
          fDateTimePayment: new Date(paidAt).toISOString(),
          HoroActivated: true,
        })),
    });
  });

  purchases(app, organisation);
  actions(app);
}

function purchases(app: FastifyInstance, organisation: string) {
  const zone = `${organisation}/parking/zone/:zone/permit`;

  app.post<OfZone & { Body: { data: Checkout } }>(
    `${zone}/checkout`,
    { onRequest: needsCitizen, schema: checkoutBody },
    async ({ params, body: { data } }) => {
      if (readSession(data.token, 'access')?.sub !== params.user) throw signInNeeded();
      accountOf(params).checkout = data;
      return done;
    },
  );

  // Paid without a card.
  app.post<OfZone & { Body: { data: Checkout } }>(
    zone,
    { onRequest: needsServiceToken, schema: checkoutBody },
    async ({ params, body: { data } }) => {
      const account = accountOf(params);
      const { fVehicules: vehicules, fTimeValid: from, fLocalisationTxt: zone } = data;
      const length = Number(data.fQoraRealTime) * 4 || Number(data.fValue);
      const to = data.checkFreeParking === 1 ? eveningOf(from) : from + length * quarter;
      const parking = { zone, vehicules, from, to, price: -data.fMontant };
      if (isRepeated(account, parking)) return done;
      takeFromBalance(account, data.fMontant);
      park(account, parking);
      return done;
    },
  );

  app.delete<{ Params: OfZone['Params'] & { id: string } }>(
    `${zone}/:id`,
    { onRequest: needsServiceToken },
    async ({ params }) => {
      const account = accountOf(params);
      const parking = account.parkings.find(({ id }) => id === Number(params.id));
      if (!parking) throw notFound();
      const now = Date.now();
      const unused = Math.max(parking.to - now, 0) / (parking.to - parking.from);
      account.prepaid = cents(account.prepaid + parking.price * Math.min(unused, 1));
      parking.to = Math.min(parking.to, now);
      return done;
    },
  );

  // Charges the card, for the checkout that came before.
  app.post<OfOrganisation & { Body: { payload: Payment } }>(
    `${organisation}/payment`,
    { onRequest: needsCitizen, schema: body({ payload: { type: 'object' } }) },
    async ({ params, language, body: { payload } }) => {
      const account = accountOf(params);
      const { checkout } = account;
      const person = personById(params.user);
      const town = towns.find(({ name }) => name === params.organisation);
      const [item] = payload.items as unknown as ParkingItem[];
      if (!checkout || !person || !town || item?.zone !== checkout.fLocalisationTxt) {
        throw new Refusal(409, text('There is no checkout to pay.', 'Il n’y a rien à payer.'));
      }
      const parking = {
        zone: item.zone,
        vehicules: item.licensePlate ?? checkout.fVehicules,
        from: Date.parse(item.start),
        to: Date.parse(item.end),
        price: payload.totalAmount - checkout.fMontant,
      };
      if (isRepeated(account, parking)) return done;
      takeFromBalance({ ...account }, checkout.fMontant);
      settle(payload, person, town, language);
      takeFromBalance(account, checkout.fMontant);
      park(account, parking);
      return done;
    },
  );
}

function actions(app: FastifyInstance) {
  interface Question {
    action: string;
    lang?: string;
    zone?: string;
    fNuvikIdentifiant?: string;
    fThisMorning?: string;
    fzone?: string;
  }

  app.get<{ Querystring: Question }>('/parking/exec', async ({ query }) => {
    if (query.action === 'getDailySchedule') return dailySchedule(query.zone ?? '', languageOf(query.lang));
    if (query.action !== 'checkSalesOfToday') throw notFound();
    const accounts = Object.values(vendorAccount(query.fNuvikIdentifiant ?? '').parking);
    const sales = accounts
      .flatMap(({ parkings }) => parkings)
      .filter(({ zone, paidAt }) => zone === query.fzone && paidAt >= Number(query.fThisMorning));
    return inTexts({ count: sales.length });
  });
}
