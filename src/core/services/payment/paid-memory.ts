/** Beyond this nobody waits for the answer to a charge: it counts as lost. */
export const patience = 90_000;

export const isRecent = (time: number): boolean => Date.now() - time < patience;

export const paidPrefix = 'PAID_PURCHASES ';

/** A purchase tells where a car stands and what a family holds, and the computer may be a shared one. */
export const forgetWhenOld = (storage: Storage, key: string): void => {
  const paid = JSON.parse(storage.getItem(key) ?? '[]') as { paidAt: number }[];
  if (paid.some(({ paidAt }) => isRecent(paidAt))) setTimeout(() => forgetWhenOld(storage, key), 1000);
  else storage.removeItem(key);
};

/** Whoever paid, and on whatever page. */
export const forgetAllWhenOld = (storage: Storage): void => {
  for (const key of Object.keys(storage)) if (key.startsWith(paidPrefix)) forgetWhenOld(storage, key);
};
