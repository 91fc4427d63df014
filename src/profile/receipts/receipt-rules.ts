import { PaymentMethodType, type Receipt, type ReceiptItem, TransactionType } from '@models';

const texts = 'user-receipts.detail';

const parkingTypes: TransactionType[] = [
  TransactionType.PARKING,
  TransactionType.PARKING_PLAN,
  TransactionType.PARKING_PERMIT,
];

export const isSubscription = ({ transactionType }: Receipt): boolean =>
  transactionType === TransactionType.SUBSCRIPTION;

export const isRefund = ({ transactionType }: Receipt): boolean => transactionType === TransactionType.CREDIT;

/** Whatever is no parking bears the general title. */
export const headerKey = ({ transactionType }: Receipt): string =>
  `${texts}.header.${parkingTypes.includes(transactionType) ? 'PARKING' : 'SUBSCRIPTION'}`;

/** What an item of a parking receipt is; other receipts name their items themselves. */
export const itemHeadingKey = ({ transactionType }: Receipt, isQora: boolean): string | undefined => {
  if (!parkingTypes.includes(transactionType)) return undefined;
  const isDailyPermit = isQora && transactionType === TransactionType.PARKING;
  return `${texts}.item.${isDailyPermit ? 'PARKING_QORA' : transactionType}`;
};

export const paymentHeadingKey = (receipt: Receipt): string =>
  `${texts}.${isRefund(receipt) ? 'refund-method' : 'payment-method'}`;

export const hasPaymentSection = ({ paymentDetails, paymentMethodType }: Receipt): boolean =>
  !!paymentDetails && paymentMethodType !== PaymentMethodType.PREPAID;

/** The parking service writes the first moment of 1970 where there is no time. */
const isBadDate = (date: string): boolean => date === '1970-01-01T00:00:00.000Z';

export const isRealDate = (date: string | undefined): date is string => !!date && !isBadDate(date);

export const getItemNameOrDescription = ({ name, description }: ReceiptItem): string =>
  (name && name !== '-' ? name : description) ?? '';

/** A name with the code or number that belongs to it, when there is one. */
export const withNumber = (name: string, number: string | undefined): string =>
  number ? `${name} (${number})` : name;

export const cardTypeName = (cardType: string | undefined): string | undefined => cardType?.replace('_', ' ');
