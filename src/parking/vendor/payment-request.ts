import { PaymentMethodType, TransactionType } from '@models';

interface ParkingPaymentItem {
  /** Before taxes. */
  amount: number;
  description: { en: string; fr: string };
  /** A permit's. */
  name?: string;
  start?: string;
  end?: string | null;
  parking?: string;
  zone?: string;
  licensePlate?: string;
  promotion?: string;
}

/** What a screen knows of a payment. */
export interface ParkingPayment {
  reference?: string | null;
  totalAmount: number;
  totalTaxAmount: number;
  serviceFees?: number;
  retainCard?: boolean;
  items: ParkingPaymentItem[];
  /** Lets the gateway recognise a payment that is sent again. */
  transactionId?: string;
}

export interface ParkingPaymentRequest extends ParkingPayment {
  transactionType: TransactionType;
  paymentMethodType: PaymentMethodType;
}

/** Only a payment by card has a card and fees, and a free one no amount. */
export function buildPayment(
  transactionType: TransactionType,
  method: PaymentMethodType,
  payment: ParkingPayment,
): Omit<ParkingPaymentRequest, 'transactionId'> {
  const { reference, totalAmount, totalTaxAmount, serviceFees, retainCard, items } = payment;
  const paymentMethodType =
    transactionType === TransactionType.PARKING_PERMIT ? PaymentMethodType.CREDIT_CARD : method;
  const isFree = paymentMethodType === PaymentMethodType.FREE;
  const isByCard = paymentMethodType === PaymentMethodType.CREDIT_CARD;
  return {
    transactionType,
    paymentMethodType,
    reference: isByCard ? reference : null,
    totalAmount: isFree ? 0 : totalAmount,
    totalTaxAmount: isFree ? 0 : totalTaxAmount,
    ...(isByCard && { serviceFees }),
    retainCard: isByCard ? retainCard : false,
    items,
  };
}
