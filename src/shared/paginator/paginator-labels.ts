import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatPaginatorIntl } from '@angular/material/paginator';
import { TranslateService } from '@ngx-translate/core';

/** Words a paginator in the program's language; provide it as MatPaginatorIntl beside the paginator. */
@Injectable()
export class PaginatorLabels extends MatPaginatorIntl {
  private readonly translate = inject(TranslateService);

  constructor() {
    super();
    this.translate
      .stream('common.paginator')
      .pipe(takeUntilDestroyed())
      .subscribe((labels: unknown) => {
        if (!labels || typeof labels !== 'object') return;
        Object.assign(this, labels);
        this.changes.next();
      });
  }

  override getRangeLabel = (page: number, pageSize: number, length: number): string =>
    this.translate.instant('common.paginator.range', {
      first: Math.min(page * pageSize + 1, length),
      last: Math.min((page + 1) * pageSize, length),
      length,
    });
}
