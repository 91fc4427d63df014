import { Injectable } from '@angular/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { translateLabels } from '../../translate-labels';

/** Names the calendar's buttons in the program's language. */
@Injectable()
export class DatepickerLabels extends MatDatepickerIntl {
  constructor() {
    super();
    translateLabels(this, 'common.calendar');
  }
}
