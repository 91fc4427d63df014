import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** In place of a part of the page whose code did not load: templates ask for it once in a page's life. */
@Component({
  selector: 'app-lost-part',
  imports: [TranslatePipe],
  template: `
    <div class="empty-state" role="alert">
      <p>{{ 'common.loadError' | translate }}</p>
      <button type="button" class="nuvik-button" (click)="reload()">
        {{ 'common.tryAgain' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LostPartComponent {
  protected reload(): void {
    location.reload();
  }
}
