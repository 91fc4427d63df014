import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';

/** Stays at the foot of a page: what the cart comes to, and the way there. */
@Component({
  selector: 'app-cart-bar',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="nuvik-button" [disabled]="isEmpty()" (click)="opened.emit()">
      <span>{{ 'pages.tickets.subtotal' | translate }}: {{ subtotal() }}$</span>
      <span>{{ 'pages.tickets.goToCart' | translate }} <span aria-hidden="true">→</span></span>
    </button>
  `,
  styles: `
    :host {
      display: block;
    }

    .nuvik-button {
      flex-wrap: wrap;
      justify-content: space-between;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [StickyBarDirective],
  host: { class: 'page-foot' },
})
export class CartBarComponent {
  readonly subtotal = input.required<number>();
  readonly isEmpty = input.required<boolean>();
  readonly opened = output();
}
