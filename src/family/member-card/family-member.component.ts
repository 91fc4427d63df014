/*
 * Shows one person and turns the state of the link into what can be done with it: open the
 * profile, answer a request, or remove the member. The link comes in from the parent and is not
 * changed here. A successful answer or removal goes through the family service and then asks the
 * parent, by an event, to load the list again, which brings the new state back in through the
 * input.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import type { FamilyLink, UserProfile } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AvatarComponent } from '@shared/avatar/avatar.component';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { finalize } from 'rxjs';
import { stateOf } from '../family-rules';
import { UserFamilyService } from '../user-family.service';

/** The citizen's own card has nothing but a person. */
export type ShownLink = Pick<FamilyLink, 'userId'> & Partial<FamilyLink>;

/** One person of the family, with what the state of the link allows. */
@Component({
  selector: 'app-family-member',
  imports: [AvatarComponent, MatMenu, MatMenuItem, MatMenuTrigger, MatProgressSpinner, TranslatePipe],
  templateUrl: './family-member.component.html',
  styleUrl: './family-member.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FamilyMemberComponent {
  readonly link = input.required<ShownLink>();
  readonly currentProfile = input<UserProfile>();
  readonly refreshFamilyLinks = output();
  readonly viewMemberProfile = output<FamilyLink>();

  private readonly family = inject(UserFamilyService);
  private readonly dialogs = inject(DialogsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly sending = signal(false);
  protected readonly member = computed(() => this.link().userId);
  protected readonly name = computed(() => `${this.member().firstName} ${this.member().lastName}`);
  /** Undefined for the citizen's own card. */
  protected readonly state = computed(() => {
    // The citizen's own card lacks the fields that stateOf works on, so it is sorted out before
    // the call.
    const link = this.link();
    return isLink(link) ? stateOf(link) : undefined;
  });
  /**
   * Gives 'user-family.button.edit-profile-member' for a CHILD link and the 'view' key for the
   * rest, the own card included, whose link type is undefined.
   */
  protected readonly getFamilyMemberActionLabel = computed(
    () => `user-family.button.${this.link().link === 'CHILD' ? 'edit' : 'view'}-profile-member`,
  );

  protected handleViewProfile(): void {
    const link = this.link();
    // The isLink test also narrows the type, since the event promises a full FamilyLink and not a
    // ShownLink.
    if (isLink(link) && this.state() === 'approved') this.viewMemberProfile.emit(link);
  }

  protected handleApproveRefuseMember(confirmed: boolean): void {
    const id = this.currentProfile()?.id;
    // Without a profile id there is nobody to answer for, and a second press while the first
    // answer is under way is dropped. For that, sending must be set before the request starts.
    if (!id || this.sending()) return;
    this.sending.set(true);
    // An answer once given is sent, even when the citizen leaves the page.
    this.family
      .patchApproveRefuseFamilyLink({ id, family_member_id: this.member()._id, confirmed })
      .pipe(
        finalize(() => this.sending.set(false)),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        // Emitting from an output after its component is destroyed throws in Angular, and this
        // answer may arrive that late.
        next: () => this.destroyRef.destroyed || this.refreshFamilyLinks.emit(),
        error: (failure: unknown) => this.messages.failure(failure, 'user-family.messages.error'),
      });
  }

  protected handleRemoveMember(): void {
    // The translation service inserts parameters as they are, so markup characters in a name have
    // to be escaped before it goes into the body.
    const name = escapeHtml(this.name());
    this.dialogs
      .confirmAndDo(
        {
          title: this.translate.instant('user-family.dialog.delete-member.confirm.title'),
          body: this.translate.instant('user-family.dialog.delete-member.confirm.body', { name }),
          isDestructive: true,
        },
        () => this.family.deleteFamilyLink(this.member()._id),
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        // Unlike the answer above, this subscription ends with the card, so the event needs no
        // check for destruction.
        this.refreshFamilyLinks.emit();
        this.messages.success();
      });
  }
}

/**
 * Tests for undefined and not for truth: a link whose familyApproved is false is still a link.
 */
const isLink = (link: ShownLink): link is FamilyLink => link.familyApproved !== undefined;
