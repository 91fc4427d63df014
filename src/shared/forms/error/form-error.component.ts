import { ChangeDetectionStrategy, Component } from '@angular/core';

/** One validation message, placed by the page inside the control it belongs to. */
@Component({
  selector: 'app-form-error',
  template: '<p><ng-content /></p>',
  styles: ':host { display: block; color: var(--error-text); }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormErrorComponent {}
