import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { UserSubscription } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { LocalizeDatePipe } from '../localize-date.pipe';
import { StepEligibleFamilyPictureComponent } from '../members/step-eligible-family-picture.component';

/** The family plan on offer: whom it covers, what it costs, and who is left out. */
@Component({
  selector: 'app-select-family-subscription',
  imports: [LocalizeCurrencyPipe, LocalizeDatePipe, StepEligibleFamilyPictureComponent, TranslatePipe],
  template: `
    @let plan = selectedSubscription();
    <div class="box">
      <div class="top">
        <app-step-eligible-family-picture #members [selectedSubscription]="plan" />
        <strong class="price">{{ plan.cost | localizeCurrency }}</strong>
      </div>
      <div class="bottom">
        <p>
          {{ (isResident() ? 'user-subscriptions.resident' : 'user-subscriptions.non-resident') | translate }}
        </p>
        @if (plan.startDate && plan.endDate) {
          <p>
            {{ 'user-subscriptions.subscription-cart-card.from' | translate }}
            <strong>{{ plan.startDate | localizeDate }}</strong>
            {{ 'user-subscriptions.subscription-cart-card.to' | translate }}
            <strong>{{ plan.endDate | localizeDate }}</strong>
          </p>
        }
      </div>
    </div>
    @if (members.isLoaded()) {
      <app-step-eligible-family-picture [selectedSubscription]="plan" [asEligible]="false" />
    }
  `,
  styles: `
    @use 'mixins';

    .top {
      @include mixins.words-and-figure;

      align-items: flex-start;
    }

    .price {
      font-size: var(--text-lead);
    }

    .bottom {
      margin-top: 16px;
      color: var(--text-muted);
      text-align: end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectFamilySubscriptionComponent {
  readonly selectedSubscription = input.required<UserSubscription>();
  /** The code tells it, not the category. */
  protected readonly isResident = computed(() =>
    String(this.selectedSubscription().code ?? '')
      .toUpperCase()
      .startsWith('RE'),
  );
}
