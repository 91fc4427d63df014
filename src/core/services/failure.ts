import { HttpErrorResponse } from '@angular/common/http';

/** The texts that the gateway sent with a refusal. */
export const messagesOf = (failure: unknown): string[] => {
  const body: unknown = failure instanceof HttpErrorResponse ? failure.error : undefined;
  const messages = body && typeof body === 'object' && 'messages' in body ? body.messages : undefined;
  return Array.isArray(messages) ? messages.filter((message) => typeof message === 'string') : [];
};

/** The first text that the gateway sent with a refusal, when it sent one. */
export const firstMessage = (failure: unknown): string | undefined => messagesOf(failure)[0];
