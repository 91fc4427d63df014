import { booleanAttribute, ChangeDetectionStrategy, Component, contentChild, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** The title of a page, with the way home. On small screens the toolbar shows both. */
@Component({
  selector: 'app-page-heading',
  imports: [MatProgressSpinner, RouterLink, TranslatePipe],
  template: `
    <a class="page__back page__back--wide" routerLink="/">
      <span class="icon-caret-left" aria-hidden="true"></span>{{ 'frontEnd.common.home' | translate }}
    </a>
    <div class="row" [class.page__title--wide]="!actions() && !loading()">
      <h1 class="page__title" [class.page__title--wide]="!keepsTitle()"><ng-content /></h1>
      @if (loading()) {
        <mat-spinner diameter="24" [attr.aria-label]="'common.loading' | translate" />
      }
      <ng-content select=".actions" />
    </div>
  `,
  styles: `
    .row {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      margin-bottom: 24px;
    }

    h1 {
      margin: 0;
    }

    mat-spinner {
      margin-right: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageHeadingComponent {
  /** Even where the toolbar shows it too. */
  readonly keepsTitle = input(false);
  readonly loading = input(false, { transform: booleanAttribute });

  /** What a page offers beside its title: stays where the title goes. */
  protected readonly actions = contentChild('actions');
}
