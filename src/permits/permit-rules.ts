import { toCents } from '@core/services/payment/to-cents';
import { type Vehicle, withNumbers } from '@features/parking';
import { type Receipt, TransactionType } from '@models';
import {
  type BasketItem,
  type BasketLine,
  type NewPermitGroup,
  type NewPermitOffer,
  type Permit,
  type PermitEntry,
  PermitPaymentOption,
  type PermitsAnswer,
  PermitStatus,
} from './permit-records';
import type { PermitOrder } from './services/permit-endpoint';

const federalTax = 0.05;
const provincialTax = 0.09975;

/** What a basket's price, which includes the taxes, is made of. Only the taxes together are rounded. */
export const basketAmounts = (price: number) => {
  const priceWithoutTaxes = price / 1.14975;
  const tps = federalTax * priceWithoutTaxes;
  const tvq = priceWithoutTaxes * provincialTax;
  const taxes = toCents(tps + tvq);
  return { priceWithoutTaxes, tps, tvq, taxes, finalPrice: priceWithoutTaxes + taxes };
};

/** The taxes of a permit that is paid on its own are a share of the whole price. */
export const permitTax = (price: number): number => toCents(price * federalTax + price * provincialTax);

/** What the gateway charges a card with. */
export const permitPayment = (
  total: number,
  taxes: number,
  permits: readonly { name: string; price: number }[],
) => ({
  totalAmount: toCents(total),
  totalTaxAmount: taxes,
  serviceFees: 0,
  items: permits.map(({ name, price: amount }) => ({
    amount,
    description: { en: 'Permit', fr: 'Permis de stationnement' },
    name,
  })),
});

/** The vendor gives prices as text, and 0 while it has not set one. */
export const priceText = (price: string | null): string | null => {
  if (price === null) return null;
  return price === '0' ? 'En Attente' : `${price} $`;
};

/** The amount in a price text; none while the vendor has not set the price. */
export const amountOf = (price: string | null): number | undefined => {
  const amount = parseFloat(price ?? '');
  return amount >= 0 ? amount : undefined;
};

const isPermit = (entry: PermitsAnswer[string]): entry is Permit => 'fStatut' in entry;

export const permitsOf = (answer: PermitsAnswer): Permit[] => Object.values(answer).filter(isPermit);

const withoutBlanks = (text: string) => text.replace(/\s/g, '');

const count = (name: string, all: readonly { name: string }[]): number =>
  all.filter((other) => withoutBlanks(other.name) === withoutBlanks(name)).length;

/** Whether the permits show an order, which names the permit that it is about or adds its own to those of before. */
export const hasArrived = (
  { params: { action, permitID }, lines }: Pick<PermitOrder, 'params' | 'lines'>,
  before: readonly string[],
  permits: readonly Permit[],
): boolean => {
  if (permitID === undefined) {
    const added = permits.filter(({ id }) => !before.includes(String(id)));
    return lines.every(({ name }) => count(name, added) >= count(name, lines));
  }
  const permit = permits.find(({ id }) => String(id) === String(permitID));
  if (action === 'addRenewPermit') return permit?.fAlreadyRenewed ?? false;
  return permit !== undefined && permit.fStatut !== PermitStatus.AwaitingPayment;
};

/** Whether an order has been paid; the others are paid at the counter or from the pay. */
export const isByCard = ({ status, paymentOption }: PermitOrder['params']): boolean =>
  status === 6 || paymentOption === PermitPaymentOption.CreditCard;

export const isPermitPayment = (receipt: Receipt, amount: number): boolean =>
  receipt.transactionType === TransactionType.PARKING_PERMIT &&
  receipt.transactionSuccess &&
  toCents(receipt.total ?? 0) === amount;

export const vehicleIds = (ids: string | null): string[] =>
  (ids ?? '')
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean);

const vehiclesWithIds = (ids: string[], vehicles: readonly Vehicle[]): Vehicle[] =>
  vehicles.filter(({ id }) => ids.includes(String(id)));

export const toPermitEntry = (permit: Permit, vehicles: readonly Vehicle[]): PermitEntry => ({
  id: permit.id,
  title: permit.name,
  requested: permit.fDateRequested,
  city: permit.fLocalisationTxt,
  status: permit.fStatut,
  price: priceText(permit.fprix),
  vehicle: vehiclesWithIds(vehicleIds(permit.fVehicules), vehicles),
  attachments: permit.attachments ?? [],
  validFrom: permit.fDateValidFrom,
  validTo: permit.fDateValidTo,
  desc: permit.fDesc,
  sousGroupe: permit.fSousGroupe,
  periode: permit.fPeriode,
  renewAvailable: permit.fRenewAvailable ?? false,
  alreadyRenewed: permit.fAlreadyRenewed ?? false,
});

export type StatusColour = 'c-green' | 'c-yellow' | 'c-red' | 'c-blk';

/** On the cards; the dialogs show all but requested and cancelled permits in green. */
export const cardColour = (status: string): StatusColour => {
  if (status === PermitStatus.Expired) return 'c-red';
  return status === PermitStatus.WaitingList ? 'c-blk' : dialogColour(status);
};

export const dialogColour = (status: string): StatusColour => {
  if (status === PermitStatus.Requested) return 'c-yellow';
  return status === PermitStatus.Cancelled ? 'c-red' : 'c-green';
};

export const readOffer = (offer: NewPermitOffer): NewPermitOffer =>
  withNumbers(offer, 'fPrix', 'availableQty', 'QteReservedStaff', 'Eligible', 'maxQtyRenew');

export const toBasketItem = (sent: BasketLine): BasketItem => {
  const line = withNumbers(sent, 'fPrice', 'fOgPrice', 'discountHappening', 'fSousGroupe1ID');
  return {
    id: line.id,
    name: line.titre,
    price: line.fPrice,
    plate: line.fVehicules,
    PromoID: line.fPromotionID,
    ogPrice: (line.discountHappening === 1 && line.fOgPrice) || line.fPrice,
    sousGroup: line.fSousGroupe1ID,
    periode: line.fPanierWebGuid,
  };
};

/** The plates of a line: it names vehicles by id, or is itself a text about one. */
export const platesOf = (line: string, vehicles: readonly Vehicle[]): string[] => {
  if (!line.includes(',') && line.includes('|')) return [line];
  return vehiclesWithIds(line.split(' , '), vehicles).map(({ plate }) => plate);
};

export const groupByCategory = (offers: readonly NewPermitOffer[]): NewPermitGroup[] => {
  const groups = new Map<string, NewPermitOffer[]>();
  for (const offer of offers) groups.set(offer.category, [...(groups.get(offer.category) ?? []), offer]);
  return [...groups].map(([category, item]) => ({ category, item }));
};

export const countInBasket = ({ name }: NewPermitOffer, basket: readonly BasketItem[]): number =>
  count(name, basket);

/** Whoever may renew buys in the renewal window, where the permit has one. */
export const salesWindow = (offer: NewPermitOffer): { start: string; end: string } =>
  offer.Eligible === 1 && offer.maxQtyRenew > 0
    ? { start: offer.DateRenewStart, end: offer.DateRenewEnd }
    : { start: offer.DateSalesStart, end: offer.DateSalesEnd };

const payrollPeriods = ['Annuel', 'Trimestriel'];

/** The two first sub-groups are the zones whose permits the university's payroll can pay. */
const isPayrollZone = (group: number | null) => (group ?? 0) <= 2;

/** Whether the payroll can pay a permit that is requested or renewed on its own. */
export const canPayrollPayPermit = (permit: { sousGroup?: number | null; periode?: string }): boolean =>
  permit.sousGroup != null &&
  isPayrollZone(permit.sousGroup) &&
  payrollPeriods.includes(permit.periode ?? '');

/** Whether it can pay a whole basket, in which lines outside all zones don't count. */
export const canPayrollPayBasket = (basket: readonly BasketItem[]): boolean => {
  const lines = basket.filter(({ sousGroup }) => sousGroup !== undefined);
  return (
    lines.length > 0 &&
    lines.every(
      ({ sousGroup = null, periode }) => isPayrollZone(sousGroup) && payrollPeriods.includes(periode),
    )
  );
};

/** A whole year's pay cheques leave room for more instalments. */
export const instalmentCounts = (periode: string | undefined): string[] =>
  periode === 'Annuel' ? ['20', '10', '5'] : ['5'];

/** Ticks or unticks a vehicle; beyond the limit the earliest tick goes. */
export const toggleTick = (ticked: readonly number[], position: number, limit: number): number[] =>
  ticked.includes(position)
    ? ticked.filter((other) => other !== position)
    : [...ticked, position].slice(-limit);

/** Permits of the red zone are for one vehicle. */
export const vehicleLimit = (permitName: string): number => (permitName.includes('ROUGE') ? 1 : 2);

export const vehicleText = ({ plate, make, model, year }: Vehicle): string =>
  [plate, make, model, year].join(' | ');

/** Seconds as MM:SS. */
export const formatCountdown = (seconds: number): string => {
  const minutes = Math.floor(seconds / 60);
  return [minutes, Math.floor(seconds - 60 * minutes)].map((part) => `00${part}`.slice(-2)).join(':');
};
