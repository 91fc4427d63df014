/*
 * Turns whatever a route throws into a status and a body with messages. Code that wants to explain
 * itself throws a Refusal, which carries its text in both languages until describeFailure picks
 * one. Other errors keep their own message, except for failed schema checks, which are reworded
 * member by member.
 */
import type { FastifyError } from 'fastify';
import type { Language, Text } from '../values/text';

/** A refusal that the gateway explains to the client, in the client's language. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly text: Text,
    readonly details: Record<string, unknown> = {},
  ) {
    // The Error's own message is in English, whatever language the client gets.
    super(text.en);
  }
}

export const notFound = () => new Refusal(404, { en: 'Not found', fr: 'Introuvable' });

export const signInNeeded = () =>
  new Refusal(401, {
    en: 'Your session has expired. Please sign in again.',
    fr: 'Votre session a expiré. Veuillez vous reconnecter.',
  });

const invalidMember = (error: NonNullable<FastifyError['validation']>[number], language: Language) => {
  const missing = (error.params as { missingProperty?: string }).missingProperty;
  // A missing property is named alone, while an invalid one gets its path: "/items/0/code" becomes
  // "items.0.code".
  const member = missing ?? error.instancePath.slice(1).replaceAll('/', '.');
  if (language === 'fr') return missing ? `Champ obligatoire : ${member}` : `Valeur invalide : ${member}`;
  return missing ? `Required field: ${member}` : `Invalid value: ${member}`;
};

/** Every failure leaves the gateway in this one shape. */
export function describeFailure(error: unknown, language: Language) {
  if (error instanceof Refusal) {
    // The details are spread last, so a detail named messages would replace the text.
    return {
      status: error.status,
      body: { statusCode: error.status, messages: [error.text[language]], ...error.details },
    };
  }
  const failure = error as FastifyError;
  // Errors without a status of their own count as 500.
  const status = failure.statusCode ?? 500;
  const messages = failure.validation?.map((entry) => invalidMember(entry, language)) ?? [failure.message];
  return { status, body: { statusCode: status, messages } };
}
