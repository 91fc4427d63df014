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
  length?: number;
}

/** One document of the payment history. */
export interface Receipt {
  _id?: string;
  transactionType: TransactionType;
  paymentMethodType: PaymentMethodType;
  items: ReceiptItem[];
  serviceFees?: number;
  subtotal?: number;
  taxes?: unknown;
  total: number;
  receiptNumber: string;
  created_at: string;
  transactionSuccess: boolean;
  organisation?: unknown;
  paymentDetails?: Record<string, unknown>;
}

export type ReceiptItem = Record<string, unknown>;

/** What the checkout dialog hands to its caller, who makes the payment request. */
export interface PaymentSubmission {
  token: string;
  cardType: string;
  retainCard: boolean;
}

export interface UploadAnswer {
  url: string;
}
