import { inject, Injectable } from '@angular/core';
import { type Session, Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { ProfileWrites } from '@core/services/user/profile-writes';
import { UserService } from '@core/services/user/user.service';
import { mergePreferences } from '@core/store/user/preferences';
import { getProfile, setProfile } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import type { OrganisationOrderEntry, OrganisationPreference } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

/** The changes of one citizen, which wait for one another; whoever signs in next begins anew. */
class Changes {
  private last: Promise<unknown> = Promise.resolve();
  unsavedOrders = 0;
  savedOrder: OrganisationPreference[] = [];

  constructor(readonly userId: string) {}

  inTurn<Answer>(change: () => Promise<Answer>): Promise<Answer> {
    const answer = this.last.then(change);
    this.last = answer.catch(() => undefined);
    return answer;
  }
}

/**
 * Changes the citizen's list of cities. The store shows each change at once, and the changes reach the gateway
 * one after another.
 */
@Injectable({ providedIn: 'root' })
export class MyCitiesService {
  private readonly store = inject(Store);
  private readonly sessions = inject(Sessions);
  private readonly userService = inject(UserService);
  private readonly profileWrites = inject(ProfileWrites);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly profile = this.store.selectSignal(selectProfile);
  private latest?: Changes;

  /** Answers whether the order was saved; when it was not, the old one is back and the citizen told. */
  async reorder(tags: string[]): Promise<boolean> {
    const changes = this.changes();
    if (!changes) return false;
    const session = this.sessions.hold();
    const { userId } = changes;
    if (!changes.unsavedOrders) changes.savedOrder = this.cities();
    this.show(userId, inOrder(this.cities(), tags));

    changes.unsavedOrders++;
    try {
      await changes.inTurn(async () => {
        let order: OrganisationOrderEntry[] = [];
        const save = this.profileWrites.amend(({ preferences }) => {
          order = inOrder(preferences?.organisations ?? [], tags);
          return this.userService.updateProfileOrganisationsOrder(userId, order);
        });
        await firstValueFrom(session.send(save));
        changes.savedOrder = order;
      });
      return true;
    } catch (error) {
      console.error(error);
      this.tell(session, false);
      return false;
    } finally {
      changes.unsavedOrders--;
      if (!changes.unsavedOrders) this.show(userId, changes.savedOrder);
    }
  }

  /** Answers the tags of the cities that are gone, also when others could not be removed, and tells the citizen. */
  async remove(tags: string[]): Promise<string[]> {
    const changes = this.changes();
    if (!changes) return [];
    const session = this.sessions.hold();
    const { userId } = changes;
    return changes.inTurn(async () => {
      const outcomes = await Promise.allSettled(
        tags.map((tag) =>
          firstValueFrom(session.send(this.userService.deleteProfileOrganisation(userId, tag))),
        ),
      );
      const removed = tags.filter((_, index) => outcomes[index].status === 'fulfilled');
      const remaining = (cities: OrganisationPreference[]) =>
        cities.filter(({ tag }) => !removed.includes(tag));
      changes.savedOrder = remaining(changes.savedOrder);
      this.show(userId, remaining(this.cities()));
      this.store.dispatch(getProfile());
      this.tell(session, removed.length === tags.length);
      return removed;
    });
  }

  private changes(): Changes | undefined {
    const userId = this.profile()?.id;
    if (userId && userId !== this.latest?.userId) this.latest = new Changes(userId);
    return userId ? this.latest : undefined;
  }

  private cities(): OrganisationPreference[] {
    return this.profile()?.preferences?.organisations ?? [];
  }

  private show(userId: string, organisations: OrganisationPreference[]): void {
    const profile = this.profile();
    // The citizen may have signed out meanwhile.
    if (profile?.id !== userId) return;
    this.store.dispatch(
      setProfile({
        profile: { ...profile, preferences: mergePreferences(profile.preferences, { organisations }) },
      }),
    );
  }

  private tell(session: Session, isDone: boolean): void {
    if (!session.isCitizenHere()) return;
    if (isDone) this.messages.success();
    else this.messages.error(this.translate.instant('common.errors.default'));
  }
}

/** Only the cities that the citizen has: the given ones first, then those that he did not see. */
const inOrder = (cities: OrganisationPreference[], tags: string[]): OrganisationOrderEntry[] => {
  const own = cities.map(({ tag }) => tag);
  const seen = tags.filter((tag) => own.includes(tag));
  return [...seen, ...own.filter((tag) => !seen.includes(tag))].map((tag, order) => ({ tag, order }));
};
