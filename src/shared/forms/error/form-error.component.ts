import { ChangeDetectionStrategy, Component } from '@angular/core';

/** One validation message. Inside a control it shows while that field is touched and invalid. */
@Component({
  selector: 'app-form-error',
  template: '<p><ng-content /></p>',
  styles: ':host { display: block; color: var(--error-text); }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormErrorComponent {}
