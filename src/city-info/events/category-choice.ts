import { computed, DestroyRef, inject, linkedSignal, type Signal, signal } from '@angular/core';
import { type Session, Sessions } from '@core/services/auth/session';
import { EventsService } from '@core/services/events/events.service';
import { MessageService } from '@core/services/message/message.service';
import { amendList, ProfileWrites } from '@core/services/user/profile-writes';
import type { EventCategory } from '@models';
import { catchError, concatMap, map, type Observable, of, Subject, switchMap, tap } from 'rxjs';

/** What the gateway is known to hold for the town whose categories were loaded. */
interface Saved {
  ids: readonly string[];
}

interface Save {
  session: Session;
  organisation: string;
  saved: Saved;
  wanted: readonly string[];
  done(isSaved: boolean): void;
}

const followedAmong = (categories: readonly EventCategory[]) =>
  categories.filter(({ favorite }) => favorite).map(({ _id }) => _id);

/**
 * The event categories and which of them the citizen follows. A choice counts at once and is saved behind it,
 * one after the other, also when the page is left; what could not be saved is taken back.
 */
export const injectCategoryChoice = (
  loaded: Signal<readonly EventCategory[]>,
  organisation: Signal<string | undefined>,
) => {
  const service = inject(EventsService);
  const messages = inject(MessageService);
  const profileWrites = inject(ProfileWrites);
  const sessions = inject(Sessions);
  const saved = computed((): Saved => ({ ids: followedAmong(loaded()) }));
  const chosen = linkedSignal(() => saved().ids);
  const waiting = signal(0);
  const saves = new Subject<Save>();

  /** The gateway takes the whole list only, and another device may have changed it since it was loaded here. */
  const send = ({ session, organisation: town, saved: { ids }, wanted }: Save): Observable<string[]> =>
    session.send(
      profileWrites.track(
        service.getEventsCategories().pipe(
          map((current) => amendList(followedAmong(current.categories), ids, wanted)),
          switchMap((categories) =>
            session
              .send(service.patchCategoriesPreferences({ organisation: town, categories }))
              .pipe(map(() => categories)),
          ),
        ),
      ),
    );

  saves
    .pipe(
      concatMap((save) =>
        send(save).pipe(
          catchError((error: unknown) => {
            console.error(error);
            return of(undefined);
          }),
          tap((categories) => {
            waiting.update((count) => count - 1);
            const isLast = !waiting();
            // The next save goes by what this page has asked for, and brings along what failed.
            if (categories) save.saved.ids = isLast ? categories : save.wanted;
            if (isLast && save.saved === saved()) chosen.set(save.saved.ids);
            if (isLast && !categories && save.session.isCitizenHere()) messages.failure(undefined);
            save.done(!!categories);
          }),
        ),
      ),
    )
    .subscribe();
  inject(DestroyRef).onDestroy(() => saves.complete());

  const categories = computed(() =>
    loaded().map((category) => ({ ...category, favorite: chosen().includes(category._id) })),
  );
  return {
    categories,
    selected: computed(() => categories().filter(({ favorite }) => favorite)),
    isSaving: computed(() => waiting() > 0),
    /** Tells whether the choice was saved. */
    choose: (choice: readonly EventCategory[]): Promise<boolean> => {
      const wanted = followedAmong(choice);
      chosen.set(wanted);
      waiting.update((count) => count + 1);
      const save = { session: sessions.hold(), organisation: organisation() ?? '', saved: saved(), wanted };
      return new Promise((done) => saves.next({ ...save, done }));
    },
  };
};
