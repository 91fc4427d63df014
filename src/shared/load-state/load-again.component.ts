import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import * as GlobalActions from '@core/store/global/global.actions';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';

const loads = {
  cities: {
    text: 'components.load-again.cities',
    request: GlobalActions.getOrganisations,
    success: GlobalActions.getOrganisationsSuccess.type,
    failure: GlobalActions.getOrganisationsError.type,
  },
  city: {
    text: 'components.load-again.city',
    request: GlobalActions.getOrganisation,
    success: GlobalActions.getOrganisationSuccess.type,
    failure: GlobalActions.getOrganisationError.type,
  },
};

/** Says what did not load at the start, and loads it again. Its host shows it for as long as that is missing. */
@Component({
  selector: 'app-load-again',
  imports: [LoadingButtonComponent, TranslatePipe],
  template: `
    <p role="alert">{{ load().text | translate }}</p>
    <button type="button" class="nuvik-inline-button" [appLoadingButton]="loading()" (click)="retry()">
      {{ 'common.tryAgain' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 16px;
      align-items: center;
      justify-content: center;
      padding: 8px 16px;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadAgainComponent {
  readonly load = input.required({ transform: (name: keyof typeof loads) => loads[name] });
  /** The button with the focus is about to go. */
  readonly loaded = output();

  private readonly store = inject(Store);
  protected readonly loading = signal(false);

  constructor() {
    inject(Actions)
      .pipe(
        ofType(...Object.values(loads).flatMap(({ success, failure }) => [success, failure])),
        takeUntilDestroyed(),
      )
      .subscribe(({ type }) => {
        const { success, failure } = this.load();
        if (!this.loading() || (type !== success && type !== failure)) return;
        this.loading.set(false);
        if (type === success) this.loaded.emit();
      });
  }

  protected retry(): void {
    if (this.loading()) return;
    this.loading.set(true);
    this.store.dispatch(this.load().request());
  }
}
