import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-kit-forms',
  template: '<h2>Forms</h2>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KitFormsComponent {}
