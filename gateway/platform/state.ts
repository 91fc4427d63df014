import type { Mail } from '../data/mails';
import { personId, seedPeople } from '../data/people';
import { seedRequests } from '../data/requests';
import type { Person } from '../data/person';
import type { VaultCard } from '../data/vault';

interface Upload {
  type: string;
  bytes: Buffer;
}

export interface LogEntry {
  server: 'gateway' | 'outside';
  method: string;
  path: string;
  query: Record<string, unknown>;
  headers: Record<string, unknown>;
  body?: unknown;
  status?: number;
}

/** What a test asked for: it holds for the next `times` requests under `path`. */
export interface Fault {
  path: string;
  method?: string;
  times: number;
  ms?: number;
  status?: number;
  body?: unknown;
}

const fresh = () => ({
  people: seedPeople(),
  mails: [] as Mail[],
  /** Tokens of e-mailed links that have done their work. */
  usedTokens: new Set<string>(),
  sessions: new Map<string, number>(),
  tokensGoodAfter: { access: 0, refresh: 0 },
  uploads: new Map<string, Upload>(),
  /** Cards that the payment vault holds, by token. */
  vault: new Map<string, VaultCard>(),
  /** What the external sign-in provider approved, by the code it handed out. */
  signInCodes: new Map<string, { identifier: string; role: string }>(),
  charges: [] as Record<string, unknown>[],
  requests: seedRequests(personId('camille.gagnon@example.com')),
  faults: [] as Fault[],
  log: [] as LogEntry[],
});

export type PlatformState = ReturnType<typeof fresh>;

/** Empty until the first reset fills it. */
export const state = {} as PlatformState;

export const clearState = () => Object.assign(state, fresh());

export const personById = (id: string): Person | undefined =>
  state.people.find((person) => person.profile._id === id);

export const personByEmail = (email: string): Person | undefined =>
  state.people.find((person) => person.profile.email.toLowerCase() === email.trim().toLowerCase());
