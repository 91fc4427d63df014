/*
 * Loads the list of family links and, on demand, the profile of one member. Each of the two has a
 * subject that starts its request, and switchMap lets a newer request replace an older one. The
 * results land in signals, from which the sections and the read-only flag are derived. Failures
 * are caught inside the inner stream and become undefined; caught outside, the first one would end
 * the subject's pipeline and no reload would work again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Capacitor } from '@capacitor/core';
import { MessageService } from '@core/services/message/message.service';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { selectLanguage, selectOrganisationName } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { FamilyLink, ProfileAnswer } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { catchError, finalize, of, Subject, switchMap } from 'rxjs';
import { isEditable, stateOf } from '../family-rules';
import { FamilyMemberComponent, type ShownLink } from '../member-card/family-member.component';
import { UserProfileComponent } from '../member-profile/user-profile.component';
import { UserFamilyService } from '../user-family.service';

/** The people gathered under the citizen's account, or the profile of one of them. */
@Component({
  selector: 'app-user-family',
  imports: [
    FamilyMemberComponent,
    LoadStateComponent,
    MatProgressSpinner,
    TranslatePipe,
    UserProfileComponent,
  ],
  templateUrl: './user-family.component.html',
  styleUrl: './user-family.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserFamilyComponent {
  private readonly store = inject(Store);
  private readonly family = inject(UserFamilyService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  protected readonly isMobile = Capacitor.getPlatform() !== 'web';
  protected readonly profile = this.store.selectSignal(selectProfile);
  /**
   * The stored profile has its key in id while the cards read _id, so it is copied over. Since
   * familyApproved is absent, the card does not treat this as a link.
   */
  protected readonly currentLink = computed<ShownLink | undefined>(() => {
    const profile = this.profile();
    return profile && { userId: { ...profile, _id: profile.id }, isSource: true };
  });

  private readonly reloads = new Subject<void>();
  private readonly openings = new Subject<string | undefined>();
  private readonly listLoading = signal(false);
  private readonly profileLoading = signal(false);
  protected readonly loading = computed(() => this.listLoading() || this.profileLoading());

  /**
   * Undefined until the first answer. A failed load stores an empty list, so hasValue holds from
   * then on and hasFailed tells the two cases apart.
   */
  private readonly links = signal<FamilyLink[] | undefined>(undefined);
  private readonly hasFailed = signal(false);
  /**
   * The signals are handed over themselves, not their values, so whoever reads this object sees
   * later changes.
   */
  protected readonly familyLoad = {
    isLoading: this.listLoading,
    hasValue: () => this.links() !== undefined,
    error: this.hasFailed,
    reload: () => this.refreshFamilyLinks(),
  };
  /**
   * Groups the links by state and drops empty groups. Two approved links and one invited give two
   * sections, with no heading for the first. A link without a state matches no group and is not
   * listed.
   */
  protected readonly sections = computed(() =>
    [
      { heading: '', states: ['approved'] },
      { heading: 'user-family.list.heading.my-family-pending', states: ['awaitsCitizen', 'awaitsTown'] },
      { heading: 'user-family.list.heading.my-family-invite', states: ['invited'] },
    ]
      .map(({ heading, states }) => ({
        heading,
        links: (this.links() ?? []).filter((link) => states.includes(stateOf(link) ?? '')),
      }))
      .filter(({ links }) => links.length),
  );

  private readonly currentOrgName = this.store.selectSignal(selectOrganisationName);
  protected readonly viewProfile = signal<ProfileAnswer | undefined>(undefined);
  protected readonly readOnlyProfile = computed(() => {
    const member = this.viewProfile();
    return !!member && !isEditable(member, this.currentOrgName());
  });

  /**
   * A subject keeps nothing for late subscribers, so both pipelines are set up before the effect
   * that triggers a load. They also belong here because takeUntilDestroyed without an argument
   * needs an injection context.
   */
  constructor() {
    this.reloads
      .pipe(
        switchMap(() => {
          // switchMap unsubscribes from the previous request before it calls this, so that
          // request's finalize has already set the flag to false and cannot undo this true.
          this.listLoading.set(true);
          return this.family.getFamily().pipe(
            catchError(() => of(undefined)),
            finalize(() => this.listLoading.set(false)),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((links) => {
        this.links.set(links ?? []);
        this.hasFailed.set(!links);
        if (!links) this.reportFailure();
      });

    this.openings
      .pipe(
        switchMap((memberId) => {
          // Going back passes through the same switchMap, so a profile still loading is dropped
          // and cannot open after the citizen has returned to the list.
          if (!memberId) return of(undefined);
          this.profileLoading.set(true);
          return this.family.getFamilyMemberUserProfile(memberId).pipe(
            catchError(() => {
              this.reportFailure();
              return of(undefined);
            }),
            finalize(() => this.profileLoading.set(false)),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((profile) => this.viewProfile.set(profile));

    // The gateway answers in the language, and for the town, of the moment.
    const town = this.store.selectSignal(selectAuthOrg);
    const language = this.store.selectSignal(selectLanguage);
    effect(() => {
      // Both reads make the effect run again when language or town changes, and nothing is loaded
      // until both are known. The load is untracked so that signals read on its way do not become
      // triggers too.
      if (language() && town()) untracked(() => this.refreshFamilyLinks());
    });
  }

  protected refreshFamilyLinks(): void {
    this.reloads.next();
  }

  protected viewMemberProfile(link: FamilyLink): void {
    this.openings.next(link.userId._id);
  }

  protected returnToFamily(): void {
    this.openings.next(undefined);
    // The profile just closed may have been saved with another name, which the list would not
    // know.
    this.refreshFamilyLinks();
  }

  private reportFailure(): void {
    this.messages.error(this.translate.instant('user-family.messages.error'));
  }
}
