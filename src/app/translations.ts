import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { isRefusal } from '@core/services/failure';
import { takeEarly } from '@core/services/read-early';
import {
  mergeDeep,
  type MissingTranslationHandler,
  type MissingTranslationHandlerParams,
  type TranslateLoader,
  type TranslationObject,
} from '@ngx-translate/core';
import { AsyncSubject, catchError, defer, forkJoin, from, map, type Observable, of, retry, tap } from 'rxjs';
import { textFolders } from './text-folders';

/** Whether the build has joined the texts of a language in one file. */
declare const textsAreJoined: boolean;
const folders = textsAreJoined ? [''] : textFolders;

/** Merges the dictionaries of a language key by key; where two hold the same text, the later one wins. */
@Injectable({ providedIn: 'root' })
export class DictionaryLoader implements TranslateLoader {
  private readonly http = inject(HttpClient);

  /** Completes when the first dictionary has come, and fails when it cannot be had. */
  readonly started = new AsyncSubject<void>();

  getTranslation(language: string): Observable<TranslationObject> {
    return defer(() => forkJoin(folders.map((folder) => this.read(folder, language)))).pipe(
      map((dictionaries) => dictionaries.reduce((merged, dictionary) => mergeDeep(merged, dictionary), {})),
      tap((merged) => {
        if (!Object.keys(merged).length) throw new Error(`There are no texts for "${language}"`);
      }),
      retry({ count: 2, delay: 500 }),
      tap({
        complete: () => this.started.complete(),
        error: (failure: unknown) => this.started.error(failure),
      }),
    );
  }

  /**
   * English stands in for a file that a language lacks; a file that English lacks counts as empty. One that only got
   * lost on the way has to be asked for again, else the page would speak two languages.
   */
  private read(folder: string, language: string): Observable<TranslationObject> {
    const address = `./assets/i18n/${folder}${language}.json`;
    const early = takeEarly<TranslationObject>(address);
    return (early ? from(early) : this.http.get<TranslationObject>(address)).pipe(
      catchError((failure: unknown) => {
        if (!isRefusal(failure)) throw failure;
        return language === 'en' ? of({}) : this.read(folder, 'en');
      }),
    );
  }
}

const neutral = 'common.other';

/**
 * A state or type that the gateway has and the dictionaries lack reads "Other", never as the name of a text. Words
 * that are no such name stay as they are.
 */
export class NeutralWord implements MissingTranslationHandler {
  handle({ key, translateService }: MissingTranslationHandlerParams): string {
    if (key === neutral) return '';
    return /^[a-z][\w-]*\.\w/i.test(key) ? translateService.instant(neutral) : key;
  }
}
