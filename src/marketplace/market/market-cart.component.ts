import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { MarketLogoComponent } from './market-logo.component';
import type { MarketTotals } from './market-rules';

export interface MarketCartRow {
  id: string;
  /** May be the key of a text. */
  name: string;
  icon?: string;
  /** Texts or their keys. */
  details?: string[];
  amount: number;
}

/** The lines of the server's cart, what they cost, and the way to pay. */
@Component({
  selector: 'app-market-cart',
  imports: [IrrevocableDirective, LoadingButtonComponent, MarketLogoComponent, TranslatePipe],
  templateUrl: './market-cart.component.html',
  styleUrl: './market-cart.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MarketCartComponent {
  readonly rows = input.required<readonly MarketCartRow[]>();
  readonly totals = input.required<MarketTotals>();
  /** Donations and tickets write amounts each in their own way. */
  readonly format = input.required<(amount: number) => string>();
  readonly isPaying = input(false);
  /** The lines that are on their way out. */
  readonly removing = input<readonly string[]>([]);
  readonly remove = output<string>();
  readonly pay = output();
}
