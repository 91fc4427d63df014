import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** The title of a page, with the way home. On phones the toolbar shows both. */
@Component({
  selector: 'app-page-heading',
  imports: [MatProgressSpinner, RouterLink, TranslatePipe],
  template: `
    <a class="page__back" routerLink="/">
      <span class="icon-caret-left" aria-hidden="true"></span>{{ 'frontEnd.common.home' | translate }}
    </a>
    <div class="row">
      <h1 class="page__title">
        <ng-content />
        @if (loading()) {
          <mat-spinner diameter="24" [attr.aria-label]="'common.loading' | translate" />
        }
      </h1>
      <ng-content select="[actions]" />
    </div>
  `,
  styles: `
    @use 'mixins';

    .row {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      margin-bottom: 24px;
    }

    h1 {
      display: flex;
      align-items: center;
      gap: 12px;
      margin: 0;
    }

    @include mixins.phone {
      :host(:not(.keeps-title)) {
        position: absolute;
        clip-path: inset(50%);
      }

      a {
        display: none;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.keeps-title]': 'keepsTitle()' },
})
export class PageHeadingComponent {
  /** For a page with buttons beside its title, on phones too. */
  readonly keepsTitle = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
}
