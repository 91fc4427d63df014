import type { TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, map, type Observable, startWith } from 'rxjs';

/** Emits once at the start, then whenever the texts change their language. */
export const languageChanges = ({ onLangChange }: TranslateService): Observable<string | undefined> =>
  onLangChange.pipe(
    map(({ lang }) => lang),
    startWith(undefined),
    distinctUntilChanged(),
  );
