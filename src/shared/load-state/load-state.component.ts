import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from './empty-state.component';

/** What a page waits for; an `rxResource` fits as it is. */
export interface LoadSource {
  isLoading(): boolean;
  hasValue(): boolean;
  error(): unknown;
  reload(): unknown;
}

/**
 * Shows its content once something was loaded, and until then what is going on: a spinner, words for an empty
 * list, or a failure with a way to try again. The content is created from the start: read a resource there
 * through a computed value that copes with its absence.
 */
@Component({
  selector: 'app-load-state',
  imports: [EmptyStateComponent, MatProgressSpinner, TranslatePipe],
  template: `
    @let loaded = source();
    @if (loaded.error()) {
      <div class="empty-state" role="alert">
        <span class="icon-warning" aria-hidden="true"></span>
        <p>{{ errorText() ?? ('common.loadError' | translate) }}</p>
        <button type="button" class="nuvik-button" (click)="loaded.reload()">
          {{ 'common.tryAgain' | translate }}
        </button>
      </div>
    } @else if (!loaded.hasValue()) {
      @if (!quiet()) {
        <div class="spinner-area">
          <mat-spinner diameter="32" [attr.aria-label]="'common.loading' | translate" />
        </div>
      }
    } @else if (empty()) {
      <app-empty-state [icon]="emptyIcon()">{{ emptyText() }}</app-empty-state>
    } @else {
      <ng-content />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadStateComponent {
  readonly source = input.required<LoadSource>();
  /** Whether what was loaded holds nothing to show. */
  readonly empty = input(false);
  readonly emptyText = input('');
  readonly emptyIcon = input('');
  readonly errorText = input<string>();
  /** Something else on the page already shows that it loads. */
  readonly quiet = input(false, { transform: booleanAttribute });
}
