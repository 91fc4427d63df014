import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-preferences',
  imports: [TranslatePipe],
  template: `<h1>{{ 'pages.preferences.heading' | translate }}</h1>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreferencesComponent {}
