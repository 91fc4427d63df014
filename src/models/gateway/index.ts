import type { PaymentMethodType, TransactionType } from '../payments';

/** A page of one of the gateway's paged lists; pages count from 1. */
export interface Page<Entry> {
  docs: Entry[];
  totalDocs?: number;
  limit?: number;
  page?: number;
  hasNextPage?: boolean;
  hasPrevPage?: boolean;
}

export interface PageOptions {
  page: number;
  pageSize: number;
}

/** One document of the payment history; all its amounts are in Canadian dollars. */
export interface Receipt {
  transactionType: TransactionType;
  paymentMethodType: PaymentMethodType;
  items: ReceiptItem[];
  /** The name of the city or institution that was paid. */
  organisation?: string;
  receiptNumber?: string;
  created_at: string;
  serviceFees?: number;
  /** The amount before taxes. */
  subtotal?: number;
  taxes?: ReceiptTax[];
  total?: number;
  transactionSuccess: boolean;
  /** Only a payment by card has them. */
  paymentDetails?: ReceiptPaymentDetails;
}

export interface ReceiptItem {
  /** "-" stands for no name. */
  name?: string;
  description?: string;
  /** The code of a subscription. */
  code?: string;
  amount?: number;
  zone?: string;
  licensePlate?: string;
  /** A parking period; the first moment of 1970 stands for no time at all. */
  start?: string;
  end?: string;
}

export interface ReceiptTax {
  name?: string;
  taxNumber?: string;
  amount: number;
}

export interface ReceiptPaymentDetails {
  cardNumber?: string;
  cardType?: string;
  transactionNumber?: string;
  authorizationNumber?: string;
}

/** What the checkout dialog hands to its caller, who makes the payment request. */
export interface PaymentSubmission {
  token: string;
  cardType: string;
  retainCard: boolean;
}

export interface UploadAnswer {
  url: string;
}
