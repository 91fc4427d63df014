import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-not-found',
  imports: [TranslatePipe],
  template: `<h1>{{ 'pages.notFound.notFound' | translate }}</h1>`,
  styles:
    ':host { display: grid; place-content: center; min-height: 100vh; padding: 24px; text-align: center; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotFoundComponent {}
