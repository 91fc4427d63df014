import { Edition } from '../editions';
import { toCents } from '@core/services/payment/to-cents';

const tps = 0.05;
const tvq = 0.09975;
export const taxFactor = 1 + tps + tvq;

const unitsOfHour = 4;

export interface PriceTerms {
  edition: Edition;
  /** For one unit of 15 minutes, taxes included. */
  payRate: number;
  units: number;
  /** A resident's first hour, or whole day, costs nothing. */
  free?: 'hour' | 'day';
  /** As a fraction. */
  promoPercentage?: number;
  /** The prepaid balance, when the citizen uses it. */
  balance?: number;
}

/** In dollars, with full precision where the name doesn't say otherwise. */
export interface ParkingPrice {
  /** The period with its taxes, before fee and reductions. */
  prixTotal: number;
  prixSansTaxes: number;
  /** Of the price and the fee. */
  taxes: number;
  tps: number;
  tvq: number;
  /** Before taxes, in cents. */
  fraisdeServices: number;
  /** What a card has to pay. */
  prixFinal: number;
  fromBalance: number;
  /** Nothing is to be paid, in whatever way. */
  isFree: boolean;
}

/** Taxes included; nothing paid from the balance alone or in part costs a fee. */
function serviceFee({ edition, balance }: PriceTerms, price: number): number {
  if (balance) return 0;
  if (edition === Edition.Tessaloup) return 0.22;
  if (edition === Edition.Qora) return 0.26;
  return price > 5 ? (0.1 * price) / taxFactor : 0.25;
}

function withFee(terms: PriceTerms, price: number) {
  const prixSansTaxes = price / taxFactor;
  const fee = serviceFee(terms, price);
  const fraisdeServices = toCents(fee / taxFactor);
  const taxes = toCents(price - prixSansTaxes + toCents(fee - fraisdeServices));
  const taxed = prixSansTaxes + fraisdeServices;
  const prixTotal = prixSansTaxes + taxes;
  const full = prixTotal + fraisdeServices;
  return {
    prixTotal,
    prixSansTaxes,
    taxes,
    tps: tps * taxed,
    tvq: tvq * taxed,
    fraisdeServices,
    prixFinal: full - full * (terms.promoPercentage ?? 0),
  };
}

/** A free first hour leaves the rest without fee and promotion. */
function withoutFirstHour({ payRate }: PriceTerms, price: number) {
  const prixFinal = Math.max(price - unitsOfHour * payRate, 0);
  const prixSansTaxes = prixFinal / taxFactor;
  return {
    prixTotal: price,
    prixSansTaxes,
    taxes: prixFinal - prixSansTaxes,
    tps: tps * prixSansTaxes,
    tvq: tvq * prixSansTaxes,
    fraisdeServices: 0,
    prixFinal,
  };
}

export function computePrice(terms: PriceTerms): ParkingPrice {
  const { payRate, units, free, balance = 0 } = terms;
  const price = payRate * units;
  const amounts = free === 'hour' ? withoutFirstHour(terms, price) : withFee(terms, price);
  const isFree = free === 'day' || (free === 'hour' && amounts.prixFinal === 0);
  const fromBalance = isFree ? 0 : Math.min(toCents(balance), amounts.prixFinal);
  const due = amounts.prixFinal - fromBalance;
  // A card can't be charged for less than a cent.
  return { ...amounts, prixFinal: toCents(due) > 0 ? due : 0, fromBalance, isFree };
}
