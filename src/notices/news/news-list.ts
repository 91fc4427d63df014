import { computed, inject } from '@angular/core';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { getNews, getNewsError, getNewsSuccess } from '@core/store/news/news.actions';
import { selectNewsList } from '@core/store/news/news.selectors';
import { Store } from '@ngrx/store';
import { injectStoreLoad } from '@shared/load-state/store-load';

/** The news of the organisation, and how their loading goes. */
export const injectNews = () => {
  const store = inject(Store);
  const organisationTag = store.selectSignal(selectAuthOrg);
  const list = store.selectSignal(selectNewsList);
  return {
    list,
    load: injectStoreLoad({
      load: (org) => getNews({ org }),
      begin: getNews,
      success: getNewsSuccess,
      failure: getNewsError,
      list,
    }),
    /** It has words of its own for them. */
    isUniversity: computed(() => organisationTag() === 'QORA'),
  };
};
