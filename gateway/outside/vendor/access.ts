import type { FastifyRequest } from 'fastify';
import { seedVendor, type VendorAccount } from '../../data/vendor';
import { notFound, Refusal, signInNeeded } from '../../platform/errors';
import { personById } from '../../platform/people';
import { keepState } from '../../platform/state';
import { text } from '../../values/text';
import { readSession } from '../../platform/tokens';
import { vendorToken } from '../../settings';

export interface OfUser {
  Params: { user: string };
}

const vendor = keepState(() => ({ accounts: seedVendor() }));

const bearerOf = ({ headers }: FastifyRequest) => /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1];

/** For calls that the program makes in its own name, with the vendor's service token. */
export async function needsServiceToken(request: FastifyRequest) {
  if (bearerOf(request) !== vendorToken) {
    throw new Refusal(403, text('The service token is wrong.', 'Le jeton de service est erroné.'));
  }
}

/** The citizen whose own sign-in the call carries. */
export function citizenOf(request: FastifyRequest): string {
  const session = readSession(bearerOf(request), 'access');
  if (!session) throw signInNeeded();
  return session.sub;
}

export function mustBeSelf(request: FastifyRequest, user: unknown): string {
  const citizen = citizenOf(request);
  if (citizen !== user) {
    throw new Refusal(403, text('This is not your account.', 'Ce compte n’est pas le vôtre.'));
  }
  return citizen;
}

/** For calls that citizens make with their own sign-in, about themselves only. */
export async function needsCitizen(request: FastifyRequest) {
  mustBeSelf(request, (request.params as OfUser['Params']).user);
}

/** The vendor opens an account for every citizen whom it first hears of. */
export function vendorAccount(user: string): VendorAccount {
  if (!personById(user)) throw notFound();
  const account = vendor.accounts.get(user) ?? { vehicles: [], parking: {} };
  vendor.accounts.set(user, account);
  return account;
}
