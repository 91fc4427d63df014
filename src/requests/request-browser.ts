/*
 * Keeps the tab, search and filters for one set of requests and derives the visible list from
 * them. It must be called in an injection context, and each call creates separate state, so views
 * that should agree have to share the returned object.
 */
import { computed, inject, type Signal, signal } from '@angular/core';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CitizenRequest } from '@models';
import { Store } from '@ngrx/store';
import { emptyListKey, filterRequests, type RequestsTab } from './request-rules';

/** What a citizen looks at: one of the two tabs, and how far it is narrowed down. */
export const injectRequestBrowser = (requests: Signal<readonly CitizenRequest[]>) => {
  const userId = inject(Store).selectSignal(selectProfileId);
  const activeTab = signal<RequestsTab>('public');
  const searchTerm = signal('');
  const selectedCategories = signal<readonly string[]>([]);
  const selectedStatuses = signal<readonly string[]>([]);
  const filter = computed(() => ({
    tab: activeTab(),
    userId: userId(),
    searchTerm: searchTerm(),
    categories: selectedCategories(),
    statuses: selectedStatuses(),
  }));

  return {
    activeTab: activeTab.asReadonly(),
    searchTerm,
    selectedCategories,
    selectedStatuses,
    filteredRequests: computed(() => filterRequests(requests(), filter())),
    emptyKey: computed(() => emptyListKey(filter())),
    /** Each tab begins unfiltered. */
    selectTab(tab: RequestsTab): void {
      // `activeTab` is handed out read-only, so the tab cannot change without these resets.
      // Computed signals are lazy: four sets in a row still lead to one filtering.
      activeTab.set(tab);
      searchTerm.set('');
      selectedCategories.set([]);
      selectedStatuses.set([]);
    },
  };
};
