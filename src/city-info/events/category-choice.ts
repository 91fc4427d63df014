import { computed, DestroyRef, inject, linkedSignal, type Signal, signal } from '@angular/core';
import { type Session, Sessions } from '@core/services/auth/session';
import { EventsService } from '@core/services/events/events.service';
import { MessageService } from '@core/services/message/message.service';
import { ProfileWrites } from '@core/services/user/profile-writes';
import { takeUntilSignedOut } from '@core/store/auth/leaving';
import type { CategoryPreferences, EventCategory } from '@models';
import { Actions } from '@ngrx/effects';
import { catchError, concatMap, map, of, Subject, tap } from 'rxjs';

interface Save extends CategoryPreferences {
  session: Session;
  done(isSaved: boolean): void;
}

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
  const followed = () =>
    loaded()
      .filter(({ favorite }) => favorite)
      .map(({ _id }) => _id);
  const saved = linkedSignal(followed);
  const chosen = linkedSignal(followed);
  const waiting = signal(0);
  const saves = new Subject<Save>();

  saves
    .pipe(
      concatMap(({ done, session, ...preferences }) =>
        session.send(profileWrites.track(service.patchCategoriesPreferences(preferences))).pipe(
          map(() => true),
          catchError((error: unknown) => {
            console.error(error);
            return of(false);
          }),
          tap((isSaved) => {
            waiting.update((count) => count - 1);
            const isCurrent = preferences.organisation === organisation();
            if (isSaved && isCurrent) saved.set(preferences.categories);
            // The next save brings this choice along.
            if (!isSaved && !waiting()) {
              if (isCurrent) chosen.set(saved());
              messages.failure(undefined);
            }
            done(isSaved);
          }),
        ),
      ),
      takeUntilSignedOut(inject(Actions)),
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
      const ids = choice.filter(({ favorite }) => favorite).map(({ _id }) => _id);
      chosen.set(ids);
      waiting.update((count) => count + 1);
      const save = { session: sessions.hold(), organisation: organisation() ?? '', categories: ids };
      return new Promise((done) => saves.next({ ...save, done }));
    },
  };
};
