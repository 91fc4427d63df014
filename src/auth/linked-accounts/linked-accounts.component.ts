/*
 * Gives its template the external providers from the store and tells the load state component how
 * their loading stands. The component keeps no copy of the data: both signals come from the store,
 * and a reload is just an action dispatched to it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { getAvailableAuthProviders } from '@core/store/global/global.actions';
import { selectAuthProvidersFailed, selectAvailableAuthProviders } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type LoadSource, LoadStateComponent } from '@shared/load-state/load-state.component';
import { LinkedAccountCardComponent } from './linked-account-card/linked-account-card.component';

@Component({
  selector: 'app-linked-accounts',
  imports: [LinkedAccountCardComponent, LoadStateComponent, RouterLink, TranslatePipe],
  templateUrl: './linked-accounts.component.html',
  styleUrl: './linked-accounts.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
})
export class LinkedAccountsComponent {
  private readonly store = inject(Store);
  private readonly hasFailed = this.store.selectSignal(selectAuthProvidersFailed);
  protected readonly linkedAccount = this.store.selectSignal(selectAvailableAuthProviders);
  /**
   * Exactly one of the three states holds at a time. A list that is present wins over a failure,
   * so a failed reload is no error here while the old list remains.
   */
  protected readonly load: LoadSource = {
    isLoading: () => !this.linkedAccount() && !this.hasFailed(),
    hasValue: () => !!this.linkedAccount(),
    error: () => !this.linkedAccount() && this.hasFailed(),
    reload: () => this.store.dispatch(getAvailableAuthProviders()),
  };
}
