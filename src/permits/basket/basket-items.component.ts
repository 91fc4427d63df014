/*
 * Shows one basket line with its plates and price, and hands the line to its parent when the
 * citizen removes it, changing nothing itself. The price picks the text: zero is shown as queued,
 * a price equal to ogPrice stands alone, and any other as a discount, so 80 against 100 reads as
 * 20 off.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Vehicle } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import type { BasketItem } from '../permit-records';
import { platesOf } from '../permit-rules';

@Component({
  selector: 'app-basket-items',
  imports: [TranslatePipe],
  template: `
    @let line = item();
    <header>
      <h3>{{ line.name }}</h3>
      <button
        type="button"
        class="nuvik-icon-button icon-close"
        [disabled]="isLocked()"
        [attr.aria-label]="'user-permit.removeLine' | translate: { name: line.name }"
        (click)="deletedItem.emit(line)"
      ></button>
    </header>
    @if (line.price === 0) {
      <p lang="fr">En file d'attente</p>
    } @else if (line.price === line.ogPrice) {
      <p>{{ line.price }}$</p>
    } @else {
      <p>{{ line.ogPrice }}$ {{ 'user-permit.discount' | translate }} - {{ line.ogPrice - line.price }}$</p>
    }
    @for (plate of plates(); track plate) {
      <p>{{ plate }}</p>
    }
    <p class="price">{{ line.price }} $</p>
  `,
  styleUrl: './basket-items.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BasketItemsComponent {
  readonly item = input.required<BasketItem>();
  readonly vehicles = input.required<readonly Vehicle[]>();
  /**
   * While true, the remove button is disabled and no line is emitted.
   */
  readonly isLocked = input(false);
  readonly deletedItem = output<BasketItem>();

  /**
   * Follows both inputs, so vehicles that arrive after the line still count.
   */
  protected readonly plates = computed(() => platesOf(this.item().plate, this.vehicles()));
}
