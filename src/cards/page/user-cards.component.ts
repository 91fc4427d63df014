import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  type Type,
  viewChild,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import type { MatDialogConfig } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { injectReport } from '@core/services/analytics/report';
import { isSecureAddress, openInBrowser } from '@core/services/web-address';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { MessageService } from '@core/services/message/message.service';
import {
  selectLanguage,
  selectOrganisation,
  selectOrganisationTag,
} from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import {
  type CardRequest,
  CardType,
  type CoreConfig,
  DefaultRequiredFieldsForCard,
  type FamilyMember,
} from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { defaultAvatar } from '@shared/pictures/default-avatar';
import { catchError, EMPTY, finalize, forkJoin, of, type Observable, switchMap } from 'rxjs';
import { FamilyMemberButtonComponent, openAddFamilyMember } from '@features/family';
import { injectTextOf } from '../card-config';
import * as rules from '../card-rules';
import { CardAction, type CardActionEvent, type CardHolder, idOf, type ShownCard } from '../card-rules';
import { CardComponent } from '../card-view/card.component';
import { FamilyCardComponent } from '../card-view/family-card.component';
import type { IncompleteProfileDialogData } from '../incomplete-profile/incomplete-profile-dialog.component';
import type { LinkingCardDialogData } from '../linking/linking-card-dialog.component';
import {
  type ConfirmCardDialogData,
  type CreateCardDialogData,
  sendCardRequest,
} from '../request/send-card-request';

const usualCoreConfig: CoreConfig = { maximumFileAttachments: 10 };

/** The cards of the citizen and of the family, one at a time. */
@Component({
  selector: 'app-user-cards',
  imports: [
    CardComponent,
    FamilyCardComponent,
    FamilyMemberButtonComponent,
    LoadStateComponent,
    TranslatePipe,
  ],
  templateUrl: './user-cards.component.html',
  styleUrl: './user-cards.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserCardsComponent {
  private readonly cards = inject(UserCardsService);
  private readonly injector = inject(Injector);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly reportFamily = injectReport('Family Actions');
  private readonly reportManagement = injectReport('Family Management');

  protected readonly profile = this.store.selectSignal(selectProfile);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly configuration = computed(() => this.organisation().configuration);
  private readonly cardConfig = computed(() => this.configuration()?.support?.cards ?? []);

  /** The family belongs to one town. */
  private readonly selectedMember = linkedSignal<string | undefined, FamilyMember | undefined>({
    source: this.organisationTag,
    computation: () => undefined,
  });

  private readonly coreConfig = toSignal(
    this.cards.getAllCoreConfig().pipe(catchError(() => of(usualCoreConfig))),
    { initialValue: usualCoreConfig },
  );
  private readonly hasConfiguration = computed(() => !!this.configuration());
  /** Nothing is read before it is known which cards there are. */
  private readonly place = computed(() =>
    this.hasConfiguration() ? { town: this.organisationTag(), language: this.language() } : undefined,
  );

  protected readonly familyLinks = rxResource({
    params: () => this.place(),
    stream: () => this.cards.getFamily(),
  });
  protected readonly family = computed(() =>
    rules.sortFamily(this.familyLinks.hasValue() ? this.familyLinks.value() : []),
  );
  /** While the family is read anew, the cards on display still belong to the same person. */
  protected readonly member = computed(() => {
    const selected = this.selectedMember();
    return selected && (this.family().approved.find(({ _id }) => _id === selected._id) ?? selected);
  });

  /** Follows the person chosen last. */
  protected readonly wallet = rxResource({
    params: () => {
      const place = this.place();
      return place && { ...place, member: this.selectedMember()?._id };
    },
    stream: ({ params: { member } }) =>
      forkJoin({
        wallet: member ? this.cards.getFamilyMemberWallet(member) : this.cards.getWallet(),
        subscriptions: member
          ? this.cards.getFamilyMemberSubscriptions(member)
          : this.cards.getUserSubscriptions(),
      }),
  });
  private readonly shownWallet = computed(() => {
    const { wallet, subscriptions } = this.wallet.hasValue()
      ? this.wallet.value()
      : { wallet: { cards: [] }, subscriptions: [] };
    return rules.buildWallet(wallet, subscriptions, this.cardConfig());
  });
  protected readonly selectableCards = computed(() =>
    rules.buildCardSelector(
      this.cardConfig(),
      this.wallet.hasValue() ? this.wallet.value().wallet : { cards: [] },
    ),
  );
  private readonly chosenCardType = linkedSignal<string | undefined, CardType | undefined>({
    source: this.organisationTag,
    computation: () => undefined,
  });
  protected readonly selectedCardType = computed(
    () => this.chosenCardType() ?? rules.defaultCardType(this.cardConfig()),
  );
  protected readonly card = computed(() => this.shownWallet().get(this.selectedCardType()));
  protected readonly subscribeLoading = signal(false);

  protected readonly maxFamilyMembers = computed(() => this.configuration()?.family?.maxFamilyMember ?? 0);
  protected readonly canAddMember = computed(() => {
    const { approved, pending, invited } = this.family();
    const total = 1 + approved.length + pending.length + invited.length;
    return !this.maxFamilyMembers() || total < this.maxFamilyMembers();
  });

  protected readonly rules = rules;
  protected readonly textOf = injectTextOf();
  protected readonly defaultAvatar = defaultAvatar;

  private readonly cardArea = viewChild<ElementRef<HTMLElement>>('cardArea');
  private readonly cardView = viewChild(CardComponent);
  private readonly familyCardView = viewChild(FamilyCardComponent);

  protected selectCardType(type: CardType | undefined): void {
    if (type) this.chosenCardType.set(type);
    this.cardArea()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start', inline: 'nearest' });
  }

  protected selectSelf(): void {
    this.selectedMember.set(undefined);
  }

  protected selectFamilyMember(member: FamilyMember): void {
    this.reportFamily('Select_Family_Member', 'Select Family Member', { cardType: this.selectedCardType() });
    if (this.selectedMember()?._id === member._id) this.wallet.reload();
    else this.selectedMember.set(member);
    this.selectCardType(rules.defaultMemberCardType(this.cardConfig()));
  }

  protected onMyFamilyEdit(): void {
    this.reportFamily('Edit_Family_Member', 'Edit Family Member');
    void this.router.navigateByUrl('/family');
  }

  protected onAddFamiliyMember(): void {
    this.reportManagement('Add_Family_Member', 'Add Family Member', { cardType: this.selectedCardType() });
    const profile = this.profile();
    const orgConfig = this.configuration();
    if (!profile || !orgConfig) return;
    openAddFamilyMember(this.injector, {
      profile,
      orgConfig,
      coreConfig: this.coreConfig(),
      refreshFamilyLinks: () => this.familyLinks.reload(),
    }).subscribe({ error: (failure: unknown) => this.messages.failure(failure) });
  }

  protected handleCardActions({ action, card }: CardActionEvent): void {
    const member = this.member();
    const profile = member ?? this.profile();
    if (!profile) return;
    const person = { profile, onBehalfOfFamilyMember: !!member };
    if (action === CardAction.ADD_TO_APP_WALLET) this.handleCardAddToAppWallet(idOf(profile), card);
    else if (this.lacksData(person)) return;
    else if (action === CardAction.LINK) this.handleCardLink({ ...person, cardType: card.cardType });
    else this.handleCardCreation({ ...person, action, card });
  }

  /** Opens the notice about what the profile lacks for any card. */
  private lacksData(person: Omit<IncompleteProfileDialogData, 'requiredFields'>): boolean {
    const requiredFields =
      this.configuration()?.features?.cardRequiredFields ?? Object.values(DefaultRequiredFieldsForCard);
    if (!rules.missingFields(person.profile, requiredFields).length) return false;
    this.open<IncompleteProfileDialogData>(
      () =>
        import('../incomplete-profile/incomplete-profile-dialog.component').then(
          (m) => m.IncompleteProfileDialogComponent,
        ),
      { ...person, requiredFields },
      { maxWidth: '600px' },
    ).subscribe();
    return true;
  }

  private handleCardLink(data: LinkingCardDialogData): void {
    this.open<LinkingCardDialogData>(
      () => import('../linking/linking-card-dialog.component').then((m) => m.LinkingCardDialogComponent),
      data,
    ).subscribe((isLinked) => isLinked && this.refresh(data.profile));
  }

  /** A card that builds on others, or is approved at once, needs no more than a look at what it will carry. */
  private handleCardCreation(data: CreateCardDialogData): void {
    const { requiredCards: [requiredType] = [], autoApprove } =
      this.cardConfig().find(({ type }) => type === data.card.cardType) ?? {};
    if (!requiredType && !autoApprove) {
      this.open<CreateCardDialogData>(
        () => import('../request/create-card-dialog.component').then((m) => m.CreateCardDialogComponent),
        data,
      ).subscribe(() => this.refresh(data.profile));
      return;
    }
    const source = requiredType && this.shownWallet().get(requiredType);
    this.open<ConfirmCardDialogData>(
      () => import('../request/confirm-card-dialog.component').then((m) => m.ConfirmCardDialogComponent),
      { ...data, card: fillIn(data.card, source || data.card, data.profile) },
    ).subscribe((isConfirmed) => isConfirmed && this.autoApproveCardCreation(data));
  }

  private autoApproveCardCreation(data: CreateCardDialogData): void {
    const { card, profile, action, onBehalfOfFamilyMember } = data;
    const { firstName, lastName, picture, sex, birthDate, addresses } = profile;
    const request: CardRequest = {
      cardType: card.cardType,
      address: addresses?.[0],
      firstName,
      lastName,
      photo: picture,
      sex,
      birthDate,
      proofOfIdentity: [],
      _id: card._id,
    };
    const isMemberRenewal = action === CardAction.RENEW && onBehalfOfFamilyMember;
    const texts = `user-cards.${isMemberRenewal ? 'renew' : 'create'}.messages`;

    this.subscribeLoading.set(true);
    sendCardRequest(this.cards, request, data)
      .pipe(finalize(() => this.subscribeLoading.set(false)))
      .subscribe({
        next: () => {
          this.messages.success(this.translate.instant(`${texts}.success`));
          this.refresh(profile);
        },
        error: () => {
          this.messages.error(this.translate.instant(`${texts}.error`));
          this.refresh(profile);
        },
      });
  }

  private handleCardAddToAppWallet(personId: string, card: ShownCard): void {
    const view = this.cardView() ?? this.familyCardView();
    if (!Capacitor.isNativePlatform()) return;
    this.cards
      .addToAppWallet(personId, card.cardType, Capacitor.getPlatform())
      .pipe(
        switchMap((answer) => {
          const url = answer.replace(/^"|"$/g, '').replaceAll('\\"', '"');
          if (!isSecureAddress(url)) throw new Error('Invalid URL format');
          return openInBrowser(url);
        }),
      )
      .subscribe({
        error: (error: unknown) => {
          console.error(error);
          this.messages.error(this.translate.instant('user-cards.my-card.walletError'));
          view?.offerWalletAgain(card);
        },
      });
  }

  /** What has changed shows at once, unless the citizen has gone on to somebody else. */
  private refresh(person: CardHolder): void {
    // It tells who lacks a card.
    this.familyLinks.reload();
    const member = this.member();
    const shown = member ?? this.profile();
    if (!shown || idOf(shown) !== idOf(person)) return;
    // A relative's cards begin anew with the primary one.
    if (member) this.selectFamilyMember(member);
    else this.wallet.reload();
  }

  private open<Data>(
    loadComponent: () => Promise<Type<unknown>>,
    data: Data,
    config: MatDialogConfig = { panelClass: ['create-dialog', 'dialog-fills-phone'] },
  ): Observable<unknown> {
    return openLazyDialog<unknown, unknown, Data>(this.injector, loadComponent, {
      ...config,
      autoFocus: 'dialog',
      data,
    }).pipe(
      switchMap((dialog) => dialog.afterClosed()),
      catchError((failure: unknown) => {
        this.messages.failure(failure);
        return EMPTY;
      }),
    );
  }
}

/** What the review shows of the person: as on another card, or else as in the profile. */
const fillIn = (card: ShownCard, source: ShownCard, profile: CardHolder): ShownCard => ({
  ...card,
  firstName: source.firstName || profile.firstName,
  lastName: source.lastName || profile.lastName,
  photo: source.photo || profile.picture,
  sex: source.sex || profile.sex,
  birthDate: source.birthDate || profile.birthDate,
});
