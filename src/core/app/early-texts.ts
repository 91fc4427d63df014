import { readEarly } from '@core/services/read-early';
import type { TranslationObject } from '@ngx-translate/core';

const answers = new Map<string, Promise<TranslationObject>>();

export const requestTexts = (address: string): void => {
  const answer = readEarly<TranslationObject>(address);
  answer.catch(() => undefined);
  answers.set(address, answer);
};

/** What `requestTexts` asked for, once: who reads the texts again wants them anew. Fails where nobody asked. */
export const takeTexts = (address: string): Promise<TranslationObject> => {
  const answer = answers.get(address);
  answers.delete(address);
  return answer ?? Promise.reject();
};
