import { createHash, randomBytes } from 'node:crypto';

/** The same name gives the same id at every start, so a stored sign-in outlives a restart. */
export const idOf = (name: string) => createHash('sha1').update(name).digest('hex').slice(0, 24);

export const newId = () => randomBytes(12).toString('hex');
