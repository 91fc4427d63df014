/*
 * Drives the handler through a real TranslateService, first with no dictionary at all and then
 * with a small French one.
 */
import { TestBed } from '@angular/core/testing';
import { MissingTranslationHandler, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { NeutralWord } from './translations';

it('names no text that is missing, and leaves plain words alone', () => {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({
        missingTranslationHandler: { provide: MissingTranslationHandler, useClass: NeutralWord },
      }),
    ],
  });
  const translate = TestBed.inject(TranslateService);
  // The neutral text is missing too, so the handler is called again with that key and ends there.
  expect(translate.instant('requests.common.status.DRAFT')).toBe('');

  translate.setTranslation('fr', { common: { other: 'Autre' }, requests: { SENT: 'Envoyée' } });
  translate.use('fr');
  const read = (key: string) => translate.instant(key) as string;
  // A space after the dot, as in "Mr. Roy", keeps words from counting as a key.
  expect(['requests.SENT', 'requests.ON HOLD', 'requests.undefined', 'Adult', 'Mr. Roy'].map(read)).toEqual([
    'Envoyée',
    'Autre',
    'Autre',
    'Adult',
    'Mr. Roy',
  ]);
});
