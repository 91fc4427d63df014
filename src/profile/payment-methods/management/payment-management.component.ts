/*
 * Shows the saved cards from the store and lets the user add, rename, delete or prefer one. Adding
 * and renaming are left to dialogs of their own. Deleting and preferring each prepare an action
 * with its success and error counterparts, then pass through confirm, which asks the question,
 * runs the action and reports the outcome. The page keeps no copy of the list, so a change shows
 * once the store has it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { injectReport } from '@core/services/analytics/report';
import { MessageService } from '@core/services/message/message.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { ActionSender } from '@core/store/action-sender';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import {
  removeCreditCardCategory,
  removeCreditCardError,
  removeCreditCardSuccess,
  updateCreditCard,
  updateCreditCardError,
  updateCreditCardSuccess,
} from '@core/store/user/user.actions';
import { selectCreditCards } from '@core/store/user/user.selectors';
import type { CreditCard } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { filter, type Observable, tap } from 'rxjs';
import { AddPaymentDialogComponent } from '../card-dialogs/add/add-payment-dialog.component';
import {
  UpdatePaymentDialogComponent,
  type UpdatePaymentDialogData,
} from '../card-dialogs/update/update-payment-dialog.component';
import { PaymentCardComponent } from '../tile/payment-card.component';

const texts = 'pages.paymentManagement';

/**
 * The outcomes of both changes in one union, so that confirm can serve either and tell them apart
 * by their type.
 */
type CardOutcome = ReturnType<
  | typeof removeCreditCardSuccess
  | typeof removeCreditCardError
  | typeof updateCreditCardSuccess
  | typeof updateCreditCardError
>;

/** The citizen's saved cards: every change goes through the store, whose list the page shows. */
@Component({
  selector: 'app-payment-management',
  imports: [MatProgressSpinner, PaymentCardComponent, RouterLink, TranslatePipe],
  templateUrl: './payment-management.component.html',
  styleUrl: './payment-management.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentManagementComponent {
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly dialog = inject(MatDialog);
  private readonly dialogs = inject(DialogsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly report = injectReport('Payment');

  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  protected readonly paymentCards = this.store.selectSignal(selectCreditCards);
  private readonly isNarrow = injectMediaQuery('(max-width: 974px)');
  /** There the layout's own bar names the page and leads back. */
  protected readonly isMobile = computed(() => Capacitor.isNativePlatform() || this.isNarrow());

  constructor() {
    // The view is reported once an organisation tag is present, and again if the tag changes while
    // the page is open.
    this.store
      .select(selectOrganisationTag)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.report('View_Card_List', 'View Card Listing Page'));
  }

  protected addNewCard(): void {
    this.dialog.open(AddPaymentDialogComponent, {
      panelClass: ['add-payment-panel', 'dialog-fills-phone'],
      autoFocus: false,
    });
    this.report('Add_New_Card', 'Add New Card Page');
  }

  protected updateCardName(card: CreditCard): void {
    this.dialog.open<UpdatePaymentDialogComponent, UpdatePaymentDialogData>(UpdatePaymentDialogComponent, {
      panelClass: ['app-update-payment-dialog', 'dialog-fills-phone'],
      data: { dialog: { id: card._id, cardName: card.name } },
    });
  }

  /**
   * The wish to delete is reported before the question is asked, the completion only after a
   * success. A citizen who declines therefore leaves the first event without the second.
   */
  protected deleteCard(card: CreditCard): void {
    this.report('Delete_Card', 'Delete a Card');
    // This stream is only handed over here; confirm uses it inside the callback that it gives to
    // confirmAndDo. Subscribing to it at this point would bypass the question.
    const outcome$ = this.sender.send(
      removeCreditCardCategory({ id: card._id }),
      removeCreditCardSuccess,
      removeCreditCardError,
    );
    this.confirm('deleteCard', card, outcome$, () =>
      this.report('Delete_Card_Completion', 'Delete Card Completion'),
    );
  }

  protected selectFavoriteCard(card: CreditCard): void {
    // The card that is already preferred needs neither a question nor a request.
    if (card.favorite) return;
    // The payload names just the changed property, and the id says which card it belongs to.
    const outcome$ = this.sender.send(
      updateCreditCard({ payload: { favorite: true }, id: card._id }),
      updateCreditCardSuccess,
      updateCreditCardError,
    );
    this.confirm('selectFavoriteCard', card, outcome$, () =>
      this.report('Select_Preferred_Card', 'Select Preferred Card', {
        preferred_Card: this.getCardName(card),
      }),
    );
  }

  /** Asks first; the change then begins. The citizen learns its outcome also when he leaves the page before it. */
  private confirm(
    question: 'deleteCard' | 'selectFavoriteCard',
    card: CreditCard,
    outcome$: Observable<CardOutcome>,
    onSuccess: () => void,
  ): void {
    // The name is text that the citizen chose and it is placed inside the dialog's body, so its
    // markup characters are escaped first. The analytics event in selectFavoriteCard gets the name
    // unescaped.
    const cardName = escapeHtml(this.getCardName(card));
    this.dialogs
      .confirmAndDo(
        {
          title: this.translate.instant(`${texts}.dialogs.${question}.title`),
          body: this.translate.instant(`${texts}.dialogs.${question}.body`, { cardName }),
          isDestructive: question === 'deleteCard',
          // After a deletion the tile that opened the question may have left the list, so the
          // focus goes to the heading. As a function, this looks the element up when it is needed
          // and not when the dialog opens.
          focusAfter: () => this.heading().nativeElement,
        },
        () =>
          outcome$.pipe(
            tap((outcome) => {
              // A failed change arrives as an ordinary value, not as an error of the stream, so it
              // has to be recognised by its type. The early return keeps onSuccess and the success
              // message from following a failure. A new kind of change needs its error type added
              // here, or its failures would be announced as successes.
              if (outcome.type === removeCreditCardError.type || outcome.type === updateCreditCardError.type)
                return this.messages.failure(outcome);
              onSuccess();
              this.messages.success();
            }),
          ),
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe();
  }

  /**
   * An empty name falls back to the translated default, so the questions and reports have
   * something to call the card.
   */
  private getCardName({ name }: CreditCard): string {
    return name || this.translate.instant('components.payment-card.defaultCardName');
  }
}
