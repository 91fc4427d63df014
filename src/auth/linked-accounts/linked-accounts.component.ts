import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { selectAvailableAuthProviders } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LinkedAccountCardComponent } from './linked-account-card/linked-account-card.component';

@Component({
  selector: 'app-linked-accounts',
  imports: [LinkedAccountCardComponent, RouterLink, TranslatePipe],
  templateUrl: './linked-accounts.component.html',
  styleUrl: './linked-accounts.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
})
export class LinkedAccountsComponent {
  protected readonly linkedAccount = inject(Store).selectSignal(selectAvailableAuthProviders);
}
