import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import type { Subject } from 'rxjs';

/** Keeps the labels of a Material control in the program's language; the texts have the names of its labels. */
export const translateLabels = (labels: { changes: Subject<void> }, key: string): void => {
  inject(TranslateService)
    .stream(key)
    .pipe(takeUntilDestroyed())
    .subscribe((texts: unknown) => {
      // Until the texts have loaded, the key itself comes.
      if (typeof texts !== 'object') return;
      Object.assign(labels, texts);
      labels.changes.next();
    });
};
