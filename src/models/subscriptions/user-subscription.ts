import type { PaymentMethodType, TransactionType } from '../payments';
import type { SubscriptionMessageCategories, SubscriptionMessageTypes } from './subscription';

export enum UserOrgSubscriptionStatus {
  AVAILABLE = 'AVAILABLE',
  UNAVAILABLE = 'UNAVAILABLE',
  ACTIVE = 'ACTIVE',
  /** Held, but not in force. */
  INACTIVE = 'INACTIVE',
}

export interface SubscriptionMessage {
  type: `${SubscriptionMessageTypes}`;
  categ?: `${SubscriptionMessageCategories}`;
  message: string;
}

/** What a plan is to one person now. */
interface PlanTerms {
  subscriptionType: string;
  status: `${UserOrgSubscriptionStatus}`;
  isRenewable?: boolean;
  endDate?: string;
  /** The period that buying the plan now would cover. */
  purposeStartDate: string;
  purposeEndDate: string;
  /** In dollars. */
  cost: number;
  /** Whether taxes come on top; else the price holds them. */
  taxable?: boolean;
}

export interface SubscriptionMemberPlan extends PlanTerms {
  userId: string;
}

/** A plan as the signed-in citizen sees it, held or on offer. */
export interface UserSubscription extends PlanTerms {
  _id: string;
  name: string;
  description: string;
  code: string;
  category: string;
  /** The citizen bought it, instead of sharing in a relative's family plan. */
  owner?: boolean;
  startDate?: string;
  messages?: SubscriptionMessage[];
  family?: SubscriptionMemberPlan[];
}

export type SubscriptionsByCategory = Record<string, unknown>;

export interface UserSubscriptionsOverview {
  user?: UserSubscription[];
  /** By user id. */
  family?: Record<string, UserSubscription[]>;
}

/** The best plan for each person, or why there is none; both by user id. */
export interface FamilyBestMatch {
  eligibleUsers: Record<string, UserSubscription>;
  ineligibleUsers?: Record<string, { messages?: SubscriptionMessage[] }>;
}

export interface SubscriptionMember {
  _id: string;
  firstName: string;
  lastName: string;
  picture?: string;
}

export interface EligibleMember extends SubscriptionMember {
  status: `${UserOrgSubscriptionStatus}`;
  owner?: boolean;
  /** "SELF" for the citizen, else the family link. */
  relation: string;
}

export interface IneligibleMember {
  member: SubscriptionMember;
  errors: { message: string }[];
}

export interface FamilyEligibility {
  eligibleMembers: EligibleMember[];
  ineligibleMembers: IneligibleMember[];
}

export interface PaymentRequestItem {
  _id: string;
  amount: number;
  code: string;
  targetUser: string;
}

export interface PaymentRequest {
  transactionType: TransactionType;
  /** The vault's token of the card; none where nothing is charged. */
  reference: string | null;
  paymentMethodType: PaymentMethodType;
  items: PaymentRequestItem[];
  totalAmount: number;
  totalTaxAmount: number;
  retainCard: boolean;
}
