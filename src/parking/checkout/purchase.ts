import { toCents } from '@core/services/payment/to-cents';
import { PaymentMethodType, type PaymentSubmission } from '@models';
import { cleanPlate, Edition } from '../editions';
import type { ParkingPayment } from '../vendor/payment-request';
import type { ParkingCheckout } from '../vendor/vendor-records';
import { type Period, unit } from './durations';
import { type ParkingPrice, taxFactor } from './price';

/** All that the vendor and the gateway are told of a parking. */
export interface Purchase {
  edition: Edition;
  user: string;
  /** The town in which it was begun, though the citizen goes to another meanwhile. */
  organisationName: string;
  zone: string;
  plate: string;
  units: number;
  /** The university's. */
  hours: number;
  period: Period;
  price: ParkingPrice;
  free?: 'hour' | 'day';
  promoCode: string | null;
  /** Whatever the start, it ends in the evening. */
  isRestOfDay: boolean;
}

export const needsCard = ({ price }: Purchase): boolean => price.prixFinal > 0 && !price.isFree;

/** The purchase with its start taken again: some time passes between the choice and the payment. */
export const startingAt = (purchase: Purchase, start: number): Purchase => {
  const { isRestOfDay, edition, free, units, period } = purchase;
  const moved = start + units * unit;
  const keepsEnd = isRestOfDay || edition === Edition.Qora;
  // A free day is over in the evening, however late it begins.
  const end = keepsEnd ? period.end : free === 'day' ? Math.min(moved, period.end) : moved;
  return { ...purchase, period: { start, end } };
};

export const checkoutOf = ({
  user,
  zone,
  plate,
  units,
  hours,
  period,
  price,
  free,
  promoCode,
}: Purchase): ParkingCheckout => ({
  fCategory: 'hourly',
  fVehicules: cleanPlate(plate),
  fPrixReel: price.prixFinal,
  fPrixProrata: price.prixSansTaxes * taxFactor,
  fNuvikIdentifiant: user,
  fLocalisationTxt: zone,
  checkFreeParking: free === 'hour' ? 2 : free === 'day' ? 1 : 0,
  fMontant: price.fromBalance ? -price.fromBalance : 0,
  fValue: units,
  fTimeValid: period.start,
  fPromoCode: promoCode,
  fQoraRealTime: hours,
});

const itemsOf = ({ edition, zone, plate, period }: Purchase, amount: number): ParkingPayment['items'] => [
  {
    amount,
    description: { en: 'Street parking', fr: 'Stationnement sur rue' },
    start: new Date(period.start).toISOString(),
    end: Number.isFinite(period.end) ? new Date(period.end).toISOString() : null,
    parking: zone,
    zone,
    ...(edition !== Edition.Tessaloup && { licensePlate: cleanPlate(plate) }),
    promotion: '',
  },
];

export const cardPaymentOf = (
  purchase: Purchase,
  { token, retainCard }: PaymentSubmission,
): ParkingPayment => {
  const { prixFinal, taxes, fraisdeServices, prixSansTaxes } = purchase.price;
  return {
    totalAmount: toCents(prixFinal),
    totalTaxAmount: toCents(taxes),
    reference: token,
    retainCard,
    serviceFees: toCents(fraisdeServices),
    items: itemsOf(purchase, toCents(prixSansTaxes)),
  };
};

/** Without a card, either the balance pays or nobody does. */
export const cardlessPaymentOf = (
  purchase: Purchase,
): { method: PaymentMethodType; payment: ParkingPayment } => {
  const { fromBalance, taxes, prixSansTaxes } = purchase.price;
  if (!fromBalance) {
    return {
      method: PaymentMethodType.FREE,
      payment: { totalAmount: 0, totalTaxAmount: 0, items: itemsOf(purchase, 0) },
    };
  }
  return {
    method: PaymentMethodType.PREPAID,
    payment: {
      totalAmount: toCents(fromBalance),
      totalTaxAmount: toCents(taxes),
      items: itemsOf(purchase, toCents(prixSansTaxes)),
    },
  };
};
