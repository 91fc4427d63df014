/*
 * Shows one card, lets the user turn it over and passes requests about it to the parent. Computed
 * signals derive what the template may offer from the card input, the store and the card rules.
 * Subscribing, linking, renewing and adding to the phone wallet go through act, which emits the
 * action with the current card; printing and the external link are handled here with services. The
 * constructor starts watch, which later checks that the code was drawn. FamilyCardComponent
 * inherits all this and replaces a few protected members, so changes here reach relatives' cards
 * too.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MatTooltip } from '@angular/material/tooltip';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { injectReport } from '@core/services/analytics/report';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { isSecureAddress } from '@core/services/web-address';
import { WINDOW } from '@core/services/window';
import { cartClear } from '@core/store/cart/cart.actions';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { CardActionType, CardCodeType, CardStatus, CardType, SubscriptionType } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AvatarComponent } from '@shared/avatar/avatar.component';
import { ExternalHandOffService } from '@shared/hand-off/external-hand-off.service';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { PdfDelivery } from '@shared/pdf/pdf-delivery';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { injectCardConfig, injectTextOf } from '../card-config';
import { formatCardDate } from '../card-date';
import * as rules from '../card-rules';
import { CardAction, type CardActionEvent, type ShownCard } from '../card-rules';
import { BarCodeComponent } from '../code/bar-code.component';
import { QrCodeComponent } from '../code/qr-code.component';
import { UserCardPrintService } from '../print/user-card-print.service';

const texts = 'user-cards.my-card';
/** How long a code may take to be drawn. */
const drawingTime = 10_000;

/** What the template needs; relatives' cards share it. */
export const cardParts = [
  AvatarComponent,
  BarCodeComponent,
  LoadingButtonComponent,
  MatProgressSpinner,
  MatTooltip,
  NgTemplateOutlet,
  QrCodeComponent,
  RichTextComponent,
  RouterLink,
  TranslatePipe,
];

/** One card of the citizen: its face with the code that desks scan, and its subscriptions on the back. */
@Component({
  selector: 'app-card',
  imports: cardParts,
  templateUrl: './card.component.html',
  styleUrl: './card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardComponent {
  readonly card = input.required<ShownCard>();
  /** While a request for the card is being sent. */
  readonly subscribeLoading = input(false);
  readonly cardActions = output<CardActionEvent>();

  /**
   * Must stay above the fields that call selectSignal on it, since fields are initialised in
   * order.
   */
  protected readonly store = inject(Store);
  protected readonly language = inject(TranslateService).currentLang;
  private readonly cards = inject(UserCardsService);
  private readonly dialog = inject(MatDialog);
  private readonly handOff = inject(ExternalHandOffService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly pdfDelivery = inject(PdfDelivery);
  private readonly printService = inject(UserCardPrintService);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);
  private readonly reportAction = injectReport('Card Actions');
  private readonly profile = this.store.selectSignal(selectProfile);

  /** A relative's card has words and rights of its own. */
  protected readonly isOwn: boolean = true;
  protected readonly rules = rules;
  protected readonly CardStatus = CardStatus;
  protected readonly CardCodeType = CardCodeType;
  protected readonly platform = Capacitor.getPlatform();

  /** A new card always shows its face. */
  protected readonly isFlipped = linkedSignal({ source: this.card, computation: () => false });
  protected readonly cardPrintLoading = signal(false);
  protected readonly badgeFailed = signal(false);
  /**
   * Wallet keys for which the button was pressed; canAddToAppWallet is false for them, whatever
   * the profile says about passes.
   */
  private readonly addToWalletPressedCards = signal<readonly string[]>([]);

  protected readonly organisation = this.store.selectSignal(selectOrganisation);
  /**
   * The type goes in as a function because a required input cannot be read yet while fields are
   * initialised.
   */
  protected readonly cardConfig = injectCardConfig(() => this.card().cardType);
  protected readonly textOf = injectTextOf();
  protected readonly subType = computed(() =>
    this.organisation().configuration?.subTypes?.find(({ tag }) => tag === this.card().subType),
  );
  protected readonly expDateString = computed(() => {
    const { status, expirationDate } = this.card();
    return status === CardStatus.ACTIVE && expirationDate ? `Exp: ${this.formatDate(expirationDate)}` : '';
  });
  /**
   * Gives a translation key, or undefined when nothing is pending. A card being linked has its own
   * text and shows it in PROCESSING only; for other cards ACTIVATING counts as pending too.
   */
  protected readonly pendingText = computed(() => {
    const { status, actionType } = this.card();
    if (actionType === CardActionType.LINK)
      return status === CardStatus.PROCESSING ? 'user-cards.common.actionType.LINK' : undefined;
    const isPending = status === CardStatus.PROCESSING || status === CardStatus.ACTIVATING;
    return isPending ? `user-cards.common.status.${status}` : undefined;
  });
  /**
   * Without a configured renewalDelay the result is never expiring or expired, but an expired card
   * can still get the offer.
   */
  protected readonly renewalNotice = computed(() =>
    rules.renewalNotice(this.card(), this.cardConfig()?.renewalDelay),
  );
  /**
   * The second test matters for LEGACY: with a subscription but no status, such a card is not
   * held, yet its back has something to show.
   */
  protected readonly lacksCard = computed(
    () => !rules.isHeld(this.card()) && !rules.canFlipCard(this.card()),
  );
  protected readonly lacksSubscriptions = computed(() => {
    const { cardType, status, subscriptions } = this.card();
    return (
      this.isOwn && cardType === CardType.LEGACY && status === CardStatus.ACTIVE && !subscriptions.length
    );
  });
  /**
   * The organisation's setting limits only the citizen's own LEGACY and CITIZEN cards, and only an
   * explicit false forbids printing; a missing setting allows it.
   */
  protected readonly canPrint = computed(() => {
    const { cardType, status } = this.card();
    const isLimited = this.isOwn && [CardType.LEGACY, CardType.CITIZEN].includes(cardType);
    return (
      status === CardStatus.ACTIVE &&
      rules.showsCode(this.card()) &&
      !(isLimited && this.organisation().configuration?.cardPrint?.canUserPrintCitizenCard === false)
    );
  });
  protected readonly canAddToAppWallet = computed(
    () =>
      !this.addToWalletPressedCards().includes(this.walletKey(this.card())) &&
      rules.canAddToPhoneWallet(
        this.card(),
        this.profile()?._id ?? '',
        this.platform,
        this.profile()?.device?.passes,
      ),
  );
  /**
   * The names must match the files in assets: ios in French gives FR_Add_to_Apple_Wallet.svg. Each
   * platform other than ios gets the Google badge.
   */
  protected readonly walletBadge = computed(() => {
    const isFrench = this.language() === 'fr';
    const name =
      this.platform === 'ios'
        ? `${isFrench ? 'FR' : 'US-UK'}_Add_to_Apple_Wallet`
        : `${isFrench ? 'frCA' : 'enCA'}_add_to_google_wallet_add-wallet-badge`;
    return `assets/icons/${name}.svg`;
  });

  constructor() {
    // The constructor provides the injection context that watch needs. An override in a subclass
    // runs before that class's own fields are set, so it must not rely on them.
    this.watch();
  }

  /**
   * The turn lasts until the input receives another card object, which sets isFlipped back to
   * false.
   */
  protected toggleCardView(): void {
    this.isFlipped.update((isFlipped) => !isFlipped);
  }

  protected subscribeToCard(): void {
    this.act(CardAction.SUBSCRIBE, 'Subscribe_To_Card', 'Subscribe to Card');
  }

  protected linkCard(): void {
    this.act(CardAction.LINK, 'Link_Card', 'link Card');
  }

  protected renewCard(): void {
    this.act(CardAction.RENEW);
  }

  protected addToAppWallet(): void {
    const key = this.walletKey(this.card());
    // Noted before the action is emitted, so the offer is withdrawn at once and stays so until
    // offerWalletAgain removes the key.
    this.addToWalletPressedCards.update((pressed) => [...pressed, key]);
    this.act(CardAction.ADD_TO_APP_WALLET, 'Add_To_App_Wallet', 'Add to App Wallet');
  }

  /** Offers the phone wallet again after a pass that did not come. */
  offerWalletAgain(card: ShownCard): void {
    // Takes the key from the card passed in, as the input may hold another one by now.
    const key = this.walletKey(card);
    this.addToWalletPressedCards.update((pressed) => pressed.filter((other) => other !== key));
  }

  protected subscriptionClick(): void {
    this.store.dispatch(cartClear());
  }

  protected systExtLink(): void {
    this.cards
      .getSystExtLink(this.card().cardType)
      .pipe(this.sessions.hold().untilEnded())
      .subscribe({
        next: (address) => {
          // An address that fails the check is not opened and ends in the same message as a failed
          // request.
          if (isSecureAddress(address)) this.handOff.openLink(address);
          else this.reportConnectionError();
        },
        error: () => this.reportConnectionError(),
      });
  }

  protected async generatePDF(): Promise<void> {
    if (this.cardPrintLoading()) return;
    // Read once, so that the report, the file name and the document concern the same card even if
    // the input changes meanwhile.
    const card = this.card();
    this.report('Print_Button_Generate_pdf', 'Generate PDF', { cardType: card.cardType });
    this.cardPrintLoading.set(true);
    const label = this.textOf(this.cardConfig()?.identity?.label);
    const fileName = `nuvik+_card_${label}_${card.firstName ?? ''}_${Date.now()}.pdf`;
    await this.pdfDelivery.deliver(() => this.printService.generatePdf(card), fileName);
    this.cardPrintLoading.set(false);
  }

  protected formatDate(date: string | undefined): string {
    return formatCardDate(date, this.language());
  }

  /**
   * Dates of subscriptions appear only while the card is ACTIVE; the relatives' version shows them
   * whatever the status.
   */
  protected subscriptionDate(date: string | undefined): string {
    return this.card().status === CardStatus.ACTIVE ? this.formatDate(date) : '';
  }

  protected subscriptionType(type: SubscriptionType | undefined): string {
    return `user-cards.subscription.type.${type === SubscriptionType.FAMILY ? 'family' : 'individual'}`;
  }

  /**
   * Identifies what one press on the wallet button covers: here a single card. The relatives'
   * version returns the same key for each card, so one press withdraws the offer for all cards
   * shown by that component.
   */
  protected walletKey({ _id = '' }: ShownCard): string {
    return _id;
  }

  protected report(name: string, label: string, details?: Record<string, unknown>): void {
    if (this.organisation().name) this.reportAction(name, label, details);
  }

  /** Tells of the visit, and loads the page anew, once, when the code of a valid card does not appear. */
  protected watch(): void {
    injectReport('Page View')('User_Cards_View', 'User Cards Viewed');
    // Fetched here because inject no longer works inside the callback below, which runs after
    // rendering, when the card input is set.
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { status, expirationDate } = this.card();
      // A card without an end date is not checked either.
      if (status !== CardStatus.ACTIVE || !expirationDate || rules.isPast(expirationDate)) return;
      const timer = setTimeout(() => this.verifyCardDataRendered(), drawingTime);
      // Stops the check when the user leaves, so that no other page is reloaded.
      destroyRef.onDestroy(() => clearTimeout(timer));
    });
  }

  private verifyCardDataRendered(): void {
    // Evaluated when the time is up, not when it started: a card turned over or no longer ACTIVE
    // by then expects no code.
    const isExpected = !this.isFlipped() && rules.scannedCode(this.card());
    // The selector asks for an element inside the svg, so an empty svg counts as not drawn.
    const isDrawn = this.host.nativeElement.querySelector('app-qr-code svg *, app-bar-code svg *');
    // A reload would take what the citizen has entered in a dialog.
    if (!isExpected || isDrawn || this.dialog.openDialogs.length) return;
    const key = `card_refresh_${this.card()._id ?? 'unknown'}`;
    const { sessionStorage, location } = this.window;
    if (sessionStorage.getItem(key)) return;
    // Stored before the reload, and sessionStorage outlives it in the same tab. If the code of
    // card c is still not drawn afterwards, card_refresh_c is found and the page is left alone
    // instead of reloading every ten seconds.
    sessionStorage.setItem(key, 'true');
    location.reload();
  }

  private act(action: CardAction, event?: string, label = ''): void {
    if (event) this.report(event, label);
    this.cardActions.emit({ action, card: this.card() });
  }

  private reportConnectionError(): void {
    this.messages.error(this.translate.instant(`${texts}.systExtConnectError`));
  }
}
