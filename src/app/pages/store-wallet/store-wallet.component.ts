import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A sample of a citizen card, for the pages of the phones' wallets. */
@Component({
  selector: 'app-store-wallet',
  templateUrl: './store-wallet.component.html',
  styleUrl: './store-wallet.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreWalletComponent {}
