import { inject, Injectable } from '@angular/core';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { mergePreferences } from '@core/store/user/preferences';
import { getProfile, setProfile } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import type { OrganisationPreference } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

/**
 * Changes the citizen's list of cities. The store shows each change at once, and the changes reach the gateway
 * one after another: an order names the whole list, so a late one could bring a removed city back.
 */
@Injectable({ providedIn: 'root' })
export class MyCitiesService {
  private readonly store = inject(Store);
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly profile = this.store.selectSignal(selectProfile);

  private lastChange: Promise<unknown> = Promise.resolve();
  private unsavedOrders = 0;
  private savedOrder: OrganisationPreference[] = [];

  /** Answers whether the order was saved; when it was not, the old one is back and the citizen told. */
  async reorder(tags: string[]): Promise<boolean> {
    const userId = this.profile()?.id;
    if (!userId) return false;
    const before = this.cities();
    if (!this.unsavedOrders) this.savedOrder = before;
    // Cities that are not on screen, because they are not offered now, keep their place in the profile.
    const unseen = before.filter(({ tag }) => !tags.includes(tag)).map(({ tag }) => tag);
    const wanted = numbered([...tags, ...unseen]);
    this.show(userId, wanted);

    this.unsavedOrders++;
    try {
      await this.inTurn(async () => {
        const left = this.cities().map(({ tag }) => tag);
        const order = numbered(wanted.map(({ tag }) => tag).filter((tag) => left.includes(tag)));
        await firstValueFrom(this.userService.updateProfileOrganisationsOrder(userId, order));
        this.savedOrder = order;
      });
      return true;
    } catch (error) {
      console.error(error);
      this.messages.error(this.translate.instant('common.errors.default'));
      return false;
    } finally {
      this.unsavedOrders--;
      if (!this.unsavedOrders) this.show(userId, this.savedOrder);
    }
  }

  /** Answers the tags of the cities that are gone, also when others could not be removed. */
  async remove(tags: string[]): Promise<string[]> {
    const userId = this.profile()?.id;
    if (!userId) return [];
    return this.inTurn(async () => {
      const outcomes = await Promise.allSettled(
        tags.map((tag) => firstValueFrom(this.userService.deleteProfileOrganisation(userId, tag))),
      );
      const removed = tags.filter((_, index) => outcomes[index].status === 'fulfilled');
      const remaining = (cities: OrganisationPreference[]) =>
        cities.filter(({ tag }) => !removed.includes(tag));
      this.savedOrder = remaining(this.savedOrder);
      this.show(userId, remaining(this.cities()));
      this.store.dispatch(getProfile());
      return removed;
    });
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

  private inTurn<Answer>(change: () => Promise<Answer>): Promise<Answer> {
    const answer = this.lastChange.then(change);
    this.lastChange = answer.catch(() => undefined);
    return answer;
  }
}

const numbered = (tags: string[]) => tags.map((tag, order) => ({ tag, order }));
