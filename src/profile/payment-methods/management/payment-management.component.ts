import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { RouterLink } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { GaService } from '@core/services/analytics/ga.service';
import { firstMessage } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { ActionSender } from '@core/store/action-sender';
import { selectOrganisationName, selectOrganisationTag } from '@core/store/global/global.selectors';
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
import {
  ConfirmDialogComponent,
  type ConfirmDialogData,
} from '@shared/dialogs/confirm-dialog/confirm-dialog.component';
import { focusWhenLost } from '@shared/dialogs/focus-when-lost';
import { filter, type Observable } from 'rxjs';
import { AddPaymentDialogComponent } from '../card-dialogs/add/add-payment-dialog.component';
import {
  UpdatePaymentDialogComponent,
  type UpdatePaymentDialogData,
} from '../card-dialogs/update/update-payment-dialog.component';
import { PaymentCardComponent } from '../tile/payment-card.component';

const texts = 'pages.paymentManagement';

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
  private readonly analytics = inject(GaService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly injector = inject(Injector);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly organisationName = this.store.selectSignal(selectOrganisationName);
  protected readonly paymentCards = this.store.selectSignal(selectCreditCards);
  private readonly isNarrow = injectMediaQuery('(max-width: 974px)');
  /** There the layout's own bar names the page and leads back. */
  protected readonly isMobile = computed(() => Capacitor.isNativePlatform() || this.isNarrow());

  constructor() {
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

  protected deleteCard(card: CreditCard): void {
    this.report('Delete_Card', 'Delete a Card');
    const outcome$ = this.sender.send(
      removeCreditCardCategory({ id: card._id }),
      removeCreditCardSuccess,
      removeCreditCardError,
    );
    this.confirm('deleteCard', 'nuvik-button--red', card, outcome$, () =>
      this.report('Delete_Card_Completion', 'Delete Card Completion'),
    );
  }

  protected selectFavoriteCard(card: CreditCard): void {
    if (card.favorite) return;
    const outcome$ = this.sender.send(
      updateCreditCard({ payload: { favorite: true }, id: card._id }),
      updateCreditCardSuccess,
      updateCreditCardError,
    );
    this.confirm('selectFavoriteCard', 'nuvik-button--blue', card, outcome$, () =>
      this.report('Select_Preferred_Card', 'Select Preferred Card', {
        preferred_Card: this.getCardName(card),
      }),
    );
  }

  /** Asks first; the change then begins, and the dialog waits for its outcome. */
  private confirm(
    question: string,
    buttonClass: string,
    card: CreditCard,
    outcome$: Observable<CardOutcome>,
    onSuccess: () => void,
  ): void {
    const text = (key: string, parameters?: object) =>
      this.translate.instant(`${texts}.dialogs.${key}`, parameters);
    const name = document.createElement('span');
    name.textContent = this.getCardName(card);

    const dialog = this.dialog.open<ConfirmDialogComponent, ConfirmDialogData>(ConfirmDialogComponent, {
      panelClass: 'confirm-dialog',
      autoFocus: false,
      data: {
        title: text(`${question}.title`),
        body: text(`${question}.body`, { cardName: name.innerHTML }),
        buttons: {
          cancel: { text: text('button.cancel'), class: 'nuvik-inline-button' },
          confirm: { text: text('button.confirm'), class: `nuvik-button no-transition ${buttonClass}` },
        },
      },
    });
    focusWhenLost(dialog, this.injector, () => this.heading().nativeElement);
    const { loading, onSubmit } = dialog.componentInstance;
    onSubmit.subscribe((confirmed) => {
      if (!confirmed) return dialog.close();
      loading.set(true);
      outcome$.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((outcome) => {
        if (outcome.type === removeCreditCardError.type || outcome.type === updateCreditCardError.type)
          this.messages.error(firstMessage(outcome) ?? this.translate.instant('common.errors.default'));
        else {
          onSuccess();
          this.messages.success();
        }
        dialog.close();
      });
    });
  }

  private getCardName({ name }: CreditCard): string {
    return name || this.translate.instant('components.payment-card.defaultCardName');
  }

  private report(name: string, label: string, details?: object): void {
    this.analytics.event(name, {
      event_category: 'Payment',
      event_label: label,
      value: 1,
      city: this.organisationName(),
      ...details,
    });
  }
}
