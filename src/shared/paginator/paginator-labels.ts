import { inject, Injectable } from '@angular/core';
import { MatPaginatorIntl } from '@angular/material/paginator';
import { TranslateService } from '@ngx-translate/core';
import { translateLabels } from '../translate-labels';

/** Words a paginator in the program's language; provide it as MatPaginatorIntl beside the paginator. */
@Injectable()
export class PaginatorLabels extends MatPaginatorIntl {
  private readonly translate = inject(TranslateService);

  constructor() {
    super();
    translateLabels(this, 'common.paginator');
  }

  /** Nothing to count in an empty list, which says so itself. */
  override getRangeLabel = (page: number, pageSize: number, length: number): string =>
    length
      ? this.translate.instant('common.paginator.range', {
          first: Math.min(page * pageSize + 1, length),
          last: Math.min((page + 1) * pageSize, length),
          length,
        })
      : '';
}
