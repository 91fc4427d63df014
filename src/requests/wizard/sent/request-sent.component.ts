/*
 * Supplies what is shown once a request has been created: the result itself, the contact details
 * from the store and a review time worked out from the category and subcategory. It changes
 * nothing and reports back through close alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { selectContactInformation } from '@core/store/global/global.selectors';
import type { CreateRequestResult, RequestSubcategory } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { getSlaInDays, type RequestCategory } from '../../request-rules';
import { ChoiceBoxComponent } from '../choice-box/choice-box.component';

@Component({
  selector: 'app-request-sent',
  imports: [ChoiceBoxComponent, TranslatePipe],
  templateUrl: './request-sent.component.html',
  styleUrl: './request-sent.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestSentComponent {
  readonly created = input.required<CreateRequestResult>();
  readonly selectedCategory = input.required<RequestCategory>();
  readonly selectedSubcategory = input<RequestSubcategory | null>(null);
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly close = output();

  protected readonly contact = inject(Store).selectSignal(selectContactInformation);
  /**
   * Days become hours: 5 days give 120. Two days, thus 48 hours, stand in when no number is known,
   * while a 0 is kept as 0.
   */
  protected readonly reviewTimeHours = computed(
    () => 24 * (getSlaInDays(this.selectedCategory(), this.selectedSubcategory()) ?? 2),
  );
}
