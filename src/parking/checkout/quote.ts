/*
 * Turns the citizen's choices into a priced purchase. The duration, the promotional code and the
 * balance choice are written from outside; the offer, the promotion check and today's sales are
 * resources that load again when their params change. The purchase is computed from these and
 * stays undefined while something it needs is missing, and shown keeps the last one for the screen
 * meanwhile. A change of duration clears the balance choice.
 */
import { computed, effect, inject, linkedSignal, type Signal, signal, untracked } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { toCents } from '@core/services/payment/to-cents';
import { Edition, editionOf } from '../editions';
import type { ParkingPaymentInfo } from '../parking-messages';
import type { PromoInfo } from '../vendor/vendor-records';
import type { CardStatusEntry } from '../vendor/vesk-card-status.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { type DurationOption, endOfDay, freeFor, periodOf, restOfDay, unitsOfDay } from './durations';
import { OfferService } from './offer.service';
import { computePrice } from './price';
import type { Purchase } from './purchase';

/** A balance up to this can't be used. */
const leastBalance = 0.01;

/**
 * Signals, because a Quote can be made before its owner's required inputs have values; they are
 * read later, inside computed values and requests.
 */
interface QuoteInputs {
  paymentInfo: Signal<ParkingPaymentInfo>;
  card: Signal<readonly CardStatusEntry[]>;
  profileId: Signal<string>;
  prepaidAmount: Signal<number>;
}

/** What the citizen chooses on the checkout, and what it costs. Made within an injection context. */
export class Quote {
  private readonly permits = inject(VeskPermitsService);
  private readonly offers = inject(OfferService);
  private readonly organisationName = this.permits.organisationName;
  readonly edition = editionOf(this.organisationName);

  readonly duration = new FormControl<DurationOption | null>(null, Validators.required);
  /**
   * Undefined until the first change and null once cleared, so readers test it for truth.
   */
  readonly chosen = toSignal(this.duration.valueChanges);
  /** Whether the prepaid balance pays, as far as it goes. */
  readonly payOption = signal(false);
  readonly promoCode = signal('');

  private readonly isResident = computed(() =>
    this.inputs.card().some(({ carte, subtype }) => carte === 'CITIZEN' && subtype === 'RESIDENT'),
  );
  readonly offer = rxResource({
    params: () => ({ info: this.inputs.paymentInfo(), isResident: this.isResident() }),
    stream: ({ params: { info, isResident } }) => this.offers.load(info, isResident),
  });
  readonly sold = computed(() => (this.offer.hasValue() ? this.offer.value() : undefined));

  readonly promotion = rxResource({
    // Undefined params keep the resource idle: without a duration, or with an empty code, nothing
    // is asked.
    params: () => (this.chosen() ? this.promoCode() || undefined : undefined),
    stream: ({ params }) => this.permits.checkPromo(params),
  });
  /** The last code that gave a discount; another one that gives none takes nothing away. */
  private readonly accepted = linkedSignal<
    PromoInfo | undefined,
    { code: string; percentage: number } | undefined
  >({
    source: () => (this.promotion.hasValue() ? this.promotion.value() : undefined),
    // With code A at 0.2 and then a refused code B, the pair stays A and 0.2, and so it goes into
    // the purchase. untracked ties the pair to the answer, not to the code typed since.
    computation: (answer, previous) =>
      answer?.promoIsHappening
        ? { code: untracked(this.promoCode), percentage: answer.promoPercentage ?? 0 }
        : previous?.value,
  });
  readonly promoPercentage = computed(() => this.accepted()?.percentage ?? 0);

  /** Asked again for each choice: only the first parking of the day can be free. */
  readonly sales = rxResource({
    // The stream uses none of these values; a change in one of them makes new params, which is
    // what starts the request again.
    params: () =>
      this.chosen()
        ? { option: this.chosen(), payOption: this.payOption(), promotion: this.promoPercentage() }
        : undefined,
    stream: () => this.permits.checkSalesOfToday(this.inputs.paymentInfo().zone),
  });

  /** Absent until the price of the latest choice is known; nothing can be paid before. */
  readonly purchase = computed(() => {
    const option = this.chosen();
    // 0 sales count as a value here, since hasValue tests for undefined. A promotion check that
    // fails is no longer loading, so it doesn't hold the price back.
    if (!option || !this.sold() || !this.sales.hasValue() || this.promotion.isLoading()) return undefined;
    return this.purchaseOf(option, this.sales.value());
  });
  /** The last known price stays on screen while the next one is computed. */
  readonly shown = linkedSignal<Purchase | undefined, Purchase | undefined>({
    source: this.purchase,
    // Clearing the duration drops the old price too, so it can't linger beside an empty field.
    computation: (purchase, previous) => purchase ?? (this.chosen() ? previous?.value : undefined),
  });
  readonly isComputing = computed(() => !!this.chosen() && !this.purchase());
  /**
   * A balance of 10 with 5.998526 taken leaves 4.001474.
   */
  readonly balanceLeft = computed(
    () => toCents(this.inputs.prepaidAmount()) - (this.shown()?.price.fromBalance ?? 0),
  );
  readonly canUseBalance = computed(() => this.inputs.prepaidAmount() > leastBalance);

  constructor(private readonly inputs: QuoteInputs) {
    this.duration.valueChanges.subscribe(() => this.payOption.set(false));
    effect(() => {
      const sold = this.sold();
      // On a free day the first option is chosen for the citizen; setValue emits, so the choice
      // goes the same way as one made by hand.
      if (sold?.isFreeDay) this.duration.setValue(sold.options[0] ?? null);
    });
  }

  /**
   * hourValue counts units of 15 minutes, so 8 at a payRate of 0.75 gives a price of 6 before the
   * fee; the marker for the rest of the day is replaced by unitsOfDay.
   */
  private purchaseOf(option: DurationOption, salesOfToday: number): Purchase {
    const info = this.inputs.paymentInfo();
    const { edition } = this;
    const start = this.sold()?.start ?? Date.now();
    const isRestOfDay = Number(option.hourValue) === restOfDay;
    const units = isRestOfDay ? unitsOfDay : Number(option.hourValue);
    const free = freeFor(info, this.isResident(), salesOfToday, Date.now());
    return {
      edition,
      user: this.inputs.profileId(),
      organisationName: this.organisationName,
      zone: info.zone,
      plate: info.plaque,
      units,
      hours: edition === Edition.Qora ? Number(option.timeValue ?? 0) : 0,
      period: free === 'day' ? { start, end: endOfDay(start) } : periodOf(option, start),
      price: computePrice({
        edition,
        payRate: this.sold()?.payRate ?? 0,
        units,
        free,
        promoPercentage: this.promoPercentage(),
        balance: this.payOption() && this.canUseBalance() ? this.inputs.prepaidAmount() : 0,
      }),
      free,
      promoCode: this.accepted()?.code ?? null,
      isRestOfDay,
    };
  }
}
