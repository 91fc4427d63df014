/*
 * Offers to load the list of organisations again and stays open until that works. The button
 * dispatches the request, and a subscription to the action stream turns the answer into the end of
 * the loading state and, on success, into the closing of the dialog. A success closes it even when
 * the load was started elsewhere.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import {
  getOrganisations,
  getOrganisationsError,
  getOrganisationsSuccess,
} from '@core/store/global/global.actions';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';

/** Blocks the page until the list of organisations has loaded. */
@Component({
  selector: 'app-get-organisations-error-dialog',
  imports: [LoadingButtonComponent, MatDialogTitle, TranslatePipe],
  template: `
    <h2 matDialogTitle>{{ 'dialogs.getOrganisationsError.title' | translate }}</h2>
    <p class="dialog-body">{{ 'dialogs.getOrganisationsError.description' | translate }}</p>
    <div class="actions">
      <button
        type="button"
        class="nuvik-button nuvik-button--blue"
        [appLoadingButton]="loading()"
        (click)="reloadOrganisations()"
      >
        {{ 'dialogs.getOrganisationsError.reload' | translate }}
      </button>
    </div>
  `,
  styles: `
    .dialog-body {
      margin-top: 16px;
    }

    .actions {
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GetOrganisationsErrorDialogComponent {
  private readonly store = inject(Store);
  private readonly dialogRef = inject(MatDialogRef);

  protected readonly loading = signal(false);

  constructor() {
    inject(Actions)
      .pipe(ofType(getOrganisationsSuccess, getOrganisationsError), takeUntilDestroyed())
      .subscribe(({ type }) => {
        // Both answers free the button, so the citizen can try again after a failure.
        this.loading.set(false);
        if (type === getOrganisationsSuccess.type) this.dialogRef.close();
      });
  }

  protected reloadOrganisations(): void {
    // A second click during a running load would dispatch a second request.
    if (this.loading()) return;
    // Set before the dispatch, so that even an immediate answer comes later and can reset it.
    this.loading.set(true);
    this.store.dispatch(getOrganisations());
  }
}
