/*
 * Shows what a purchase costs and when it starts and ends. The amounts and times derive from the
 * purchase input, so a new purchase redraws them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { MoneyPipe } from '../../money.pipe';
import { inTown, isSameTownDay, townWeekday } from '../../town-time';
import type { Purchase } from '../purchase';

@Component({
  selector: 'app-price-details',
  imports: [MoneyPipe, TranslatePipe],
  templateUrl: './price-details.component.html',
  styleUrl: './price-details.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceDetailsComponent {
  readonly purchase = input.required<Purchase>();
  /** The zone's rules for free parking. */
  readonly notes = input<readonly string[]>([]);

  private readonly translate = inject(TranslateService);

  protected readonly price = computed(() => this.purchase().price);
  /** Whoever pays it. */
  protected readonly cost = computed(() => this.price().prixFinal + this.price().fromBalance);
  protected readonly times = computed(() => {
    const { start, end } = this.purchase().period;
    // The weekday goes on both times as soon as the end isn't today in town: 23:00 to 01:00 shows
    // two days, 14:00 to 16:00 today none. Date.now() isn't a signal, so this is tested again when
    // the purchase or the language changes, not at midnight.
    const showsDay = !isSameTownDay(end, Date.now());
    const language = this.translate.currentLang();
    return [start, end].map((time) => {
      const clock = inTown(time).format('HH:mm');
      return showsDay ? `${townWeekday(time, language)}, ${clock}` : clock;
    });
  });
}
