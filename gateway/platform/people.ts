/*
 * Holds the registered people and finds them by id or email. Lookups return the stored person, so
 * changes to it are seen everywhere.
 */
import { seedPeople } from '../data/people';
import type { Person } from '../data/person';
import { omit } from '../values/omit';
import { keepState } from './state';

/**
 * Passwords are left out of what the state shows.
 */
export const registry = keepState(
  () => ({ people: seedPeople() }),
  ({ people }) => ({ people: people.map((person) => omit(person, 'password')) }),
);

export const personById = (id: string): Person | undefined =>
  registry.people.find((person) => person.profile._id === id);

/** People without an account may have none. */
export const personByEmail = (email: string): Person | undefined =>
  !email.trim()
    ? undefined
    : registry.people.find((person) => person.profile.email.toLowerCase() === email.trim().toLowerCase());
