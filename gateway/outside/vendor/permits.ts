import { randomInt } from 'node:crypto';
import multipart from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { personId } from '../../data/people';
import {
  type Catalogue,
  day,
  type Offer,
  seedOffers,
  townPermits,
  universityPermits,
  type VendorPermit,
} from '../../data/permits';
import { till } from '../../platform/charges';
import { courtesies } from '../../platform/courtesies';
import { notFound, Refusal } from '../../platform/errors';
import { keepState } from '../../platform/state';
import { documents, uploads } from '../../platform/uploads';
import { gatewayUrl } from '../../settings';
import { newId } from '../../values/ids';
import { omit } from '../../values/omit';
import { text } from '../../values/text';
import { done } from '../../platform/done';
import { inTexts } from './answers';
import { citizenOf, mustBeSelf, vendorAccount } from './access';

interface Line {
  id: number;
  offer: Offer;
  price: number;
  vehicles: string;
  period: string;
  attachments: string[];
}

interface Basket {
  user: string;
  catalogue: Catalogue;
  lines: Line[];
  isOrdered: boolean;
}

const keyOf = (user: string, catalogue: Catalogue) => `${catalogue} ${user}`;

/** The vendor gives the addresses of files without their scheme. */
function keepFile(id: string, type: string, bytes: Buffer) {
  uploads.files.set(id, { type, bytes });
  return `${gatewayUrl.replace('http://', '')}/uploads/${id}`;
}

function seedPermits() {
  const camille = personId('camille.gagnon@example.com');
  const marc = personId('marc.tremblay@example.com');
  const papers = ['permis', 'immatriculation'].map((name) => {
    const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="300"><rect width="480" height="300" fill="#e8ecf4"/><text x="240" y="160" text-anchor="middle" font-size="24">${name}</text></svg>`;
    return keepFile(`${name}.svg`, 'image/svg+xml', Buffer.from(drawing));
  });
  return new Map([
    [keyOf(camille, 'TESSALOUP'), townPermits(1001, papers)],
    [keyOf(camille, ''), townPermits(2001, papers)],
    [keyOf(camille, 'QORA'), universityPermits(3001, '12')],
    [keyOf(marc, 'QORA'), universityPermits(4001, '41')],
  ]);
}

const store = keepState(
  () => ({
    offers: seedOffers(),
    permits: seedPermits(),
    baskets: new Map<string, Basket>(),
    /** Citizens whose university account has been checked. */
    checked: new Set<string>(),
    lastId: 90_000,
  }),
  ({ permits }) => ({ permits: [...permits.values()].flat() }),
);

const nextId = () => (store.lastId += 1);

const catalogueOf = (organisation: unknown): Catalogue => {
  if (organisation === 'Université de Tessaloup') return 'QORA';
  if (organisation === 'Tessaloup') return 'TESSALOUP';
  return organisation === 'Orlac' ? 'ORLAC' : '';
};

const refuse = (status: number, en: string, fr: string) => new Refusal(status, text(en, fr));

function permitsOf(user: string, catalogue: Catalogue): VendorPermit[] {
  const permits = store.permits.get(keyOf(user, catalogue)) ?? [];
  store.permits.set(keyOf(user, catalogue), permits);
  return permits;
}

function permitById(id: unknown, user = ''): VendorPermit {
  const permit = [...store.permits]
    .filter(([key]) => key.endsWith(user))
    .flatMap(([, permits]) => permits)
    .find((entry) => String(entry.id) === String(id));
  if (!permit) throw notFound();
  return permit;
}

/** A call about a basket carries its reference in place of a sign-in. */
const namedBasket = ({ headers }: FastifyRequest) => store.baskets.get(headers.authorization ?? '');

/** What is said to be paid by card must have been charged. */
function checkPayment(amount: number, option: unknown, instalments?: unknown) {
  const isCharged = till.charges.some(
    (charge) => charge['transactionType'] === 'PARKING_PERMIT' && charge['totalAmount'] === amount,
  );
  const isFine =
    amount === 0 ||
    (option === 'Carte de crédit' && isCharged) ||
    option === 'Payer au comptoir' ||
    (option === 'Prélèvement sur le salaire' && ['5', '10', '20'].includes(String(instalments)));
  if (!isFine) throw refuse(402, 'The permit is not paid.', 'Le permis n’est pas payé.');
}

const yearAfter = (date: string) => `${Number(date.slice(0, 4)) + 1}${date.slice(4)}`;

const renewalPrice = ({ fprix }: VendorPermit) => Number(fprix) + 20;

/** The university sends the records of the vehicles, a town the words that describe one. */
function vehicleIdsOf(vehicles: string, user: string): number[] {
  if (vehicles.startsWith('[')) return (JSON.parse(vehicles) as { id: number }[]).map(({ id }) => id);
  return vendorAccount(user)
    .vehicles.filter(({ plate, make }) => vehicles.startsWith(`${plate} | ${make}`))
    .map(({ id }) => id);
}

function toPermit(line: Line, { user, catalogue }: Basket, status: string): VendorPermit {
  return {
    id: nextId(),
    name: line.offer.name,
    fDateRequested: day(0),
    fLocalisationTxt: catalogue === 'QORA' ? 'Université de Tessaloup' : 'Hôtel de ville',
    fStatut: status,
    fprix: String(line.price),
    fVehicules: vehicleIdsOf(line.vehicles, user).join(', '),
    attachments: line.attachments,
    fDateValidFrom: day(0),
    fDateValidTo: day({ Hebdomadaire: 7, Mensuel: 30, Trimestriel: 120 }[line.period] ?? 365),
    fDesc: line.offer.htmlDesc,
    fSousGroupe: line.offer.group ?? null,
    fPeriode: line.period,
    fRenewAvailable: false,
    fAlreadyRenewed: false,
  };
}

/** By the `action` in `params`. */
const actions: Record<string, (request: FastifyRequest, params: Record<string, unknown>) => unknown> = {
  getUser: (request, { user }) => {
    mustBeSelf(request, (user as { _id?: string } | undefined)?._id);
    return done;
  },

  getPermits: (request, { nuvikID, city }) => {
    const user = mustBeSelf(request, nuvikID);
    const permits = permitsOf(user, catalogueOf(city));
    return {
      ...Object.fromEntries(permits.map((permit) => [permit.id, permit])),
      '-1': { qoraCheck: store.checked.has(user) ? 1 : 0 },
    };
  },

  getPermitVehicules: (request, { userID }) => {
    const user = mustBeSelf(request, userID);
    return vendorAccount(user).vehicles;
  },

  checkQORAverif: (request, { userID }) => {
    const user = mustBeSelf(request, userID);
    store.checked.add(user);
    return done;
  },

  getTheBasket: (request, { userID }) => {
    const basket = namedBasket(request);
    if (!basket || basket.user !== userID) return {};
    return Object.fromEntries(
      basket.lines.map(({ id, offer, price, vehicles, period }) => [
        id,
        {
          id,
          titre: offer.name,
          fPrice: price,
          fVehicules: vehicles.startsWith('[') ? vehicleIdsOf(vehicles, basket.user).join(' , ') : vehicles,
          fPromotionID: offer.PromoID,
          discountHappening: offer.fullPrice ? 1 : 0,
          fOgPrice: offer.fullPrice ? price + offer.fullPrice - offer.fPrix : price,
          fSousGroupe1ID: offer.group,
          fPanierWebGuid: period,
        },
      ]),
    );
  },

  clearBasket: (_request, { session }) => {
    const basket = store.baskets.get(String(session));
    for (const { offer } of basket?.lines ?? []) offer.availableQty += 1;
    store.baskets.delete(String(session));
    return done;
  },

  checkOut: (request) => {
    if (!namedBasket(request)) throw notFound();
    return done;
  },

  paymentAccepted: (request, { userID, paymentOption, prelevement }) => {
    const basket = namedBasket(request);
    if (!basket?.lines.length || basket.user !== userID) throw notFound();
    if (basket.isOrdered && courtesies.knowsRepeats) return done;
    const total = basket.lines.reduce((sum, { price }) => sum + price, 0);
    checkPayment(total, paymentOption, prelevement);
    const status = paymentOption === 'Carte de crédit' ? 'Actif' : 'Demandé';
    const permits = basket.lines.map((line) =>
      toPermit(line, basket, line.price ? status : "Liste d'attente"),
    );
    permitsOf(basket.user, basket.catalogue).unshift(...permits);
    basket.isOrdered = true;
    return done;
  },

  checkOutWaitingList: ({ headers }, { permitID, status }) => {
    if (headers.authorization !== String(permitID)) throw notFound();
    const permit = permitById(permitID);
    if (status === 6) checkPayment(Number(permit.fprix), 'Carte de crédit');
    permit.fStatut = status === 6 ? 'Actif' : 'Demandé';
    return done;
  },

  getPermitRenewalInfo: (request, { permitID }) => {
    const permit = permitById(permitID, citizenOf(request));
    return {
      validFrom: permit.fDateValidTo,
      validTo: yearAfter(permit.fDateValidTo),
      price: renewalPrice(permit).toFixed(2),
    };
  },

  addRenewPermitToBasket: (request, { permitID }) =>
    permitById(permitID, citizenOf(request)).fSousGroupe ?? 0,

  addRenewPermit: (request, { permitID, paymentOption, prelevement }) => {
    const permit = permitById(permitID, citizenOf(request));
    checkPayment(renewalPrice(permit), paymentOption, prelevement);
    permit.fAlreadyRenewed = true;
    return done;
  },
};

interface Query {
  Querystring: Record<string, string>;
}

function changeVehicles(request: FastifyRequest<Query>, change: (ids: string[], id: string) => string[]) {
  const { id, vehicule = '', permitID } = request.query;
  const user = mustBeSelf(request, id);
  const permit = permitById(permitID, user);
  permit.fVehicules = change(permit.fVehicules?.split(', ') ?? [], vehicule).join(', ');
  return done;
}

/** By the `action` in the query. */
const questions: Record<string, (request: FastifyRequest<Query>) => unknown> = {
  getItems: ({ query }) => {
    const offers = store.offers[query['permitTown'] as Catalogue];
    vendorAccount(query['user'] ?? '');
    return Object.fromEntries(offers.map((offer) => [offer.PromoID, omit(offer, 'group', 'fullPrice')]));
  },

  addItem: ({ query }) => {
    const basket = store.baskets.get(query['basketSession'] ?? '');
    const line = basket?.lines.find(({ id }) => id === Number(query['ID']));
    if (!basket || !line || query['fQte'] !== '-1') throw notFound();
    basket.lines = basket.lines.filter((other) => other !== line);
    line.offer.availableQty += 1;
    return done;
  },

  addVehicule: (request) => changeVehicles(request, (ids, id) => [...ids, id]),
  removeVehicule: (request) => changeVehicles(request, (ids, id) => ids.filter((other) => other !== id)),
};

async function readForm(request: FastifyRequest) {
  const fields: Record<string, string> = {};
  const attachments: string[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'field') fields[part.fieldname] = String(part.value);
    else {
      if (part.fieldname !== `file_${attachments.length}` || !documents.test(part.mimetype))
        throw refuse(400, 'A document is not accepted.', 'Un document n’est pas accepté.');
      const id = `${newId()}-${part.filename.replace(/[^\w.-]/g, '_')}`;
      attachments.push(keepFile(id, part.mimetype, await part.toBuffer()));
    }
  }
  return { fields, attachments };
}

async function addItem(request: FastifyRequest, catalogues: Catalogue[]) {
  const { fields, attachments } = await readForm(request);
  const user = mustBeSelf(request, fields['userID']);
  const catalogue = catalogues.find((name) =>
    store.offers[name].some(({ PromoID }) => String(PromoID) === fields['PromoID']),
  );
  const offer = store.offers[catalogue ?? ''].find(({ PromoID }) => String(PromoID) === fields['PromoID']);
  const vehicles = fields['fVehicules'];
  if (fields['actions'] !== 'addItem' || catalogue === undefined || !offer || !vehicles)
    throw refuse(400, 'The permit is not complete.', 'Le permis n’est pas complet.');
  if (attachments.length !== (offer.forms?.length ?? 0))
    throw refuse(400, 'Documents are missing.', 'Des documents manquent.');
  const period = catalogue === 'QORA' ? String(fields['options']) : 'Annuel';
  const price = offer.fPrixQora ? offer.fPrixQora[period] : offer.fPrix;
  if (price === undefined) throw refuse(400, 'Unknown period.', 'Période inconnue.');

  const known = store.baskets.get(fields['basketSession'] ?? '');
  // No number comes again: a browser remembers the basket it ordered, also when the platform has started afresh.
  const session = String(known && !known.isOrdered ? fields['basketSession'] : randomInt(1e8, 1e9));
  const basket = store.baskets.get(session) ?? { user, catalogue, lines: [], isOrdered: false };
  basket.lines.push({ id: nextId(), offer, price, vehicles, period, attachments });
  offer.availableQty -= 1;
  store.baskets.set(session, basket);
  return { session: Number(session) };
}

/** Permits for sale, in baskets, and of citizens. The university has an endpoint of its own. */
export async function permitRoutes(app: FastifyInstance) {
  await app.register(multipart, { limits: { fileSize: 15 * 1024 * 1024 } });
  const endpoints: [string, Catalogue[]][] = [
    ['/api/nuvikpermit', ['TESSALOUP', 'ORLAC', '']],
    ['/api/qoraPermit', ['QORA']],
  ];
  for (const [path, catalogues] of endpoints) {
    app.get<Query>(path, async (request) => {
      const answer = questions[request.query['action'] ?? ''];
      if (!answer) throw notFound();
      return inTexts(answer(request));
    });

    app.post<{ Body?: { params?: Record<string, unknown> } }>(path, async (request) => {
      if (request.isMultipart()) return inTexts(await addItem(request, catalogues));
      const params = request.body?.params ?? {};
      const act = actions[String(params['action'])];
      if (!act) throw notFound();
      return inTexts(act(request, params));
    });
  }
}
