import type { VaultCard } from '../data/vault';
import { keepState } from './state';

export const till = keepState(
  () => ({
    /** Payments that went through. */
    charges: [] as Record<string, unknown>[],
    /** Cards that the payment vault holds, by token. */
    vault: new Map<string, VaultCard>(),
  }),
  ({ charges }) => ({ charges }),
);
