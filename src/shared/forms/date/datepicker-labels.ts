import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { TranslateService } from '@ngx-translate/core';

/** Names the calendar's buttons in the program's language. */
@Injectable()
export class DatepickerLabels extends MatDatepickerIntl {
  constructor() {
    super();
    inject(TranslateService)
      .stream('common.calendar')
      .pipe(takeUntilDestroyed())
      .subscribe((labels: unknown) => {
        if (typeof labels !== 'object') return;
        Object.assign(this, labels);
        this.changes.next();
      });
  }
}
