import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands for a page that the program does not have yet. */
@Component({
  selector: 'app-coming-soon',
  imports: [TranslatePipe],
  template: `
    <div class="empty-state">
      <span class="icon-construction" aria-hidden="true"></span>
      <h1>{{ 'pages.empty.title' | translate }}</h1>
      <p>{{ 'pages.empty.text' | translate }}</p>
    </div>
  `,
  styles: `
    h1 {
      color: var(--text);
      font-size: var(--text-lead);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ComingSoonComponent {}
