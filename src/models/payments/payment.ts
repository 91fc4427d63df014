/**
 * String values shared by the payment models: a saved CreditCard carries a CreditCardType, and a
 * PaymentRequest carries a TransactionType and a PaymentMethodType.
 */
export enum CreditCardType {
  VISA = 'visa',
  MASTER = 'master',
  AMERICAN_EXPRESS = 'american_express',
  DINERS_CLUB = 'diners_club',
  DISCOVER = 'discover',
  JCB = 'jcb',
  MAESTRO = 'maestro',
  DANKORT = 'dankort',
}

export enum CurrencyType {
  CAD = 'CAD',
  EUR = 'EUR',
  USD = 'USD',
}

/**
 * A request by any of these methods may have a null card reference where nothing is charged.
 */
export enum PaymentMethodType {
  CREDIT_CARD = 'CREDIT_CARD',
  COUNTER = 'COUNTER',
  PREPAID = 'PREPAID',
  FREE = 'FREE',
}

export enum TransactionType {
  SUBSCRIPTION = 'SUBSCRIPTION',
  PARKING = 'PARKING',
  PARKING_PLAN = 'PARKING_PLAN',
  PARKING_PERMIT = 'PARKING_PERMIT',
  // A refund.
  CREDIT = 'CREDIT',
  DONATION = 'DONATION',
}

export enum PaymentStatus {
  SUCCESS = 'SUCCESS',
  FAILED = 'FAILED',
}
