import { HttpErrorResponse } from '@angular/common/http';
import { TimeoutError } from 'rxjs';

/** The texts that the gateway sent with a refusal: a failed request, or an action that carries its content. */
export const messagesOf = (failure: unknown): string[] => {
  const body: unknown =
    failure && typeof failure === 'object' && 'error' in failure ? failure.error : undefined;
  const messages = body && typeof body === 'object' && 'messages' in body ? body.messages : undefined;
  return Array.isArray(messages) ? messages.filter((message) => typeof message === 'string') : [];
};

/** The first text that the gateway sent with a refusal, when it sent one. */
export const firstMessage = (failure: unknown): string | undefined => messagesOf(failure)[0];

/** The request was turned down. */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status >= 400 && failure.status < 500;

/** It was sent, and nobody can tell whether it was carried out. */
export const isLost = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && !isRefusal(failure);

/** Else something in the program stood in the way. */
export const wasSent = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse || failure instanceof TimeoutError;

/** It was carried out, and the answer is no JSON. */
export const isPlainYes = (failure: unknown): failure is HttpErrorResponse =>
  failure instanceof HttpErrorResponse && failure.status >= 200 && failure.status < 300;
