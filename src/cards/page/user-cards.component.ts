/*
 * Shows the cards of one person at a time, the citizen or a relative, and carries out what is
 * asked of them. Two choices drive the page, the selected relative and the card type, and both are
 * forgotten when the town changes. The family and the wallet are resources that load once the
 * configuration is there; the card on display is derived from them. Actions go to `CardActions`,
 * and when one reports back, `refresh` reads the family again and the wallet too if the same
 * person is still shown.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import {
  selectLanguage,
  selectOrganisation,
  selectOrganisationTag,
} from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { FamilyMemberButtonComponent, openAddFamilyMember } from '@features/family';
import type { CardType, CoreConfig, FamilyMember } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { defaultAvatar } from '@shared/pictures/default-avatar';
import { catchError, forkJoin, of } from 'rxjs';
import { injectTextOf } from '../card-config';
import * as rules from '../card-rules';
import { CardAction, type CardActionEvent, type CardHolder, idOf } from '../card-rules';
import { CardComponent } from '../card-view/card.component';
import { FamilyCardComponent } from '../card-view/family-card.component';
import { CardActions } from './card-actions';

/**
 * Stands in until the real configuration has come, and for good if reading it fails.
 */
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
  providers: [CardActions],
  templateUrl: './user-cards.component.html',
  styleUrl: './user-cards.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserCardsComponent {
  private readonly actions = inject(CardActions);
  private readonly cards = inject(UserCardsService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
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
    // Runs again whenever the town's tag changes, which drops the selection. `undefined` stands
    // for the citizen.
    computation: () => undefined,
  });

  private readonly coreConfig = toSignal(
    this.cards.getAllCoreConfig().pipe(catchError(() => of(usualCoreConfig))),
    { initialValue: usualCoreConfig },
  );
  /**
   * Reduced to a boolean on purpose: `place` makes a new object each time it is computed, so
   * depending on the configuration itself would load everything again with every new configuration
   * object.
   */
  private readonly hasConfiguration = computed(() => !!this.configuration());
  /** Nothing is read before it is known which cards there are. */
  private readonly place = computed(() =>
    this.hasConfiguration() ? { town: this.organisationTag(), language: this.language() } : undefined,
  );

  /**
   * Without a `place` the resource stays idle. The language is not passed on, but a change of it
   * still triggers a new read.
   */
  protected readonly familyLinks = rxResource({
    params: () => this.place(),
    stream: () => this.cards.getFamily(),
  });
  /**
   * Until the family has come, or if reading it failed, the groups are built from an empty list.
   */
  protected readonly family = computed(() =>
    rules.sortFamily(this.familyLinks.hasValue() ? this.familyLinks.value() : []),
  );
  /** While the family is read anew, the cards on display still belong to the same person. */
  protected readonly member = computed(() => {
    // Prefers the copy from the latest family list, found by id, and falls back on the one that
    // was clicked.
    const selected = this.selectedMember();
    return selected && (this.family().approved.find(({ _id }) => _id === selected._id) ?? selected);
  });

  /** Follows the person chosen last. */
  protected readonly wallet = rxResource({
    // Holds the relative's id, so choosing somebody else loads that person's wallet by itself. No
    // id means the citizen's own.
    params: () => {
      const place = this.place();
      return place && { ...place, member: this.selectedMember()?._id };
    },
    // Both reads must succeed: if one fails, `forkJoin` fails and neither result is used.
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
  /**
   * Stays `undefined` until a type is picked, so that the default below can follow the
   * configuration when it arrives.
   */
  private readonly chosenCardType = linkedSignal<string | undefined, CardType | undefined>({
    source: this.organisationTag,
    computation: () => undefined,
  });
  protected readonly selectedCardType = computed(
    () => this.chosenCardType() ?? rules.defaultCardType(this.cardConfig()),
  );
  /** Nothing before the wallet has come: a card begins with what it really shows. */
  protected readonly card = computed(() =>
    this.wallet.hasValue() ? this.shownWallet().get(this.selectedCardType()) : undefined,
  );
  protected readonly subscribeLoading = this.actions.subscribeLoading;

  /**
   * Zero, also used when nothing is configured, means that there is no limit.
   */
  protected readonly maxFamilyMembers = computed(() => this.configuration()?.family?.maxFamilyMember ?? 0);
  /**
   * The citizen takes a place, and so do members who are still pending or invited. With a maximum
   * of 5, two approved and one pending make 1 + 2 + 1 = 4, so one more fits; an invitation on top
   * makes 5 and closes the door.
   */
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

  /**
   * Without a type the earlier choice stays and the page merely scrolls to the cards.
   */
  protected selectCardType(type: CardType | undefined): void {
    if (type) this.chosenCardType.set(type);
    this.cardArea()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start', inline: 'nearest' });
  }

  /**
   * Leaves the chosen card type alone, unlike choosing a relative.
   */
  protected selectSelf(): void {
    this.selectedMember.set(undefined);
  }

  /**
   * Choosing the person already shown reads the wallet again; for anybody else the changed
   * selection does that. The card type is set afterwards to the default for relatives. `refresh`
   * relies on both.
   */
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
    // The dialog needs both, so nothing opens before they are loaded.
    if (!profile || !orgConfig) return;
    openAddFamilyMember(this.injector, {
      profile,
      orgConfig,
      coreConfig: this.coreConfig(),
      refreshFamilyLinks: () => this.familyLinks.reload(),
    }).subscribe();
  }

  /**
   * Acts for the selected relative, or else for the citizen. The person is fixed at the click, so
   * a later change of selection does not redirect a running request.
   */
  protected handleCardActions({ action, card }: CardActionEvent): void {
    const member = this.member();
    const profile = member ?? this.profile();
    if (!profile) return;
    if (action === CardAction.ADD_TO_APP_WALLET) {
      // Remembers the view that was clicked, since another may be on display when the failure
      // arrives. The citizen has already been told by then; here the card offers its wallet button
      // once more.
      const view = this.cardView() ?? this.familyCardView();
      this.actions
        .addToAppWallet(idOf(profile), card)
        .subscribe({ error: () => view?.offerWalletAgain(card) });
      // Besides ending this path, it narrows `action` to what `obtain` accepts.
      return;
    }
    this.actions
      .obtain({ action, card, profile, onBehalfOfFamilyMember: !!member }, this.shownWallet())
      .subscribe(() => this.refresh(profile));
  }

  /** What has changed shows at once, unless the citizen has gone on to somebody else. */
  private refresh(person: CardHolder): void {
    // It tells who lacks a card.
    this.familyLinks.reload();
    // Ids are compared and not objects, because the family list may have supplied a new copy of
    // the same person. If somebody else is shown, their wallet is left as it is.
    const member = this.member();
    const shown = member ?? this.profile();
    if (!shown || idOf(shown) !== idOf(person)) return;
    // A relative's cards begin anew with the primary one.
    if (member) this.selectFamilyMember(member);
    else this.wallet.reload();
  }
}
