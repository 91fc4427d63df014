/*
 * Displays one card with the logo of its type and passes the citizen's wishes on as outputs. The
 * tile changes nothing itself. Its mode, selection and expiry become classes on the host element,
 * for the style sheet to act on.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { type CreditCard, CreditCardType } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { isExpiredCard } from '../card-expiry';

const folder = 'assets/images/payment-card/';

/**
 * The value type includes undefined because a card type may have no entry here, which makes the
 * fallback in cardTypeLogo necessary.
 */
const logos: Record<string, string | undefined> = {
  [CreditCardType.VISA]: 'svg/visa.svg',
  [CreditCardType.MASTER]: 'svg/master.svg',
  [CreditCardType.AMERICAN_EXPRESS]: 'svg/american_express.svg',
  [CreditCardType.DISCOVER]: 'svg/discover.svg',
  [CreditCardType.DANKORT]: 'dankort.png',
  [CreditCardType.DINERS_CLUB]: 'diners_club.png',
  [CreditCardType.JCB]: 'jcb.png',
  [CreditCardType.MAESTRO]: 'maestro.png',
};

/** One saved card: whole on the page that manages them, in one line where the citizen pays. */
@Component({
  selector: 'app-payment-card',
  imports: [TranslatePipe],
  templateUrl: './payment-card.component.html',
  styleUrl: './payment-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'mode()', '[class.selected]': 'selected()', '[class.expired]': 'isExpired()' },
})
export class PaymentCardComponent {
  readonly data = input.required<CreditCard>();
  readonly mode = input<'full' | 'mini'>('full');
  readonly selected = input(false);

  /* eslint-disable @angular-eslint/no-output-native */
  /** The citizen wants another name for the card. */
  readonly change = output();
  /**
   * The outputs carry no card, so the parent must know which tile it listens to.
   */
  readonly delete = output();
  readonly select = output();
  /* eslint-enable @angular-eslint/no-output-native */

  protected readonly isExpired = computed(() => isExpiredCard(this.data()));
  /**
   * VISA gives assets/images/payment-card/svg/visa.svg, and a type without an entry gives
   * credit.png in the same folder.
   */
  protected readonly cardTypeLogo = computed(() => folder + (logos[this.data().cardType] ?? 'credit.png'));

  protected selectCard(): void {
    // An expired card cannot be selected; the check guards this output alone.
    if (!this.isExpired()) this.select.emit();
  }
}
