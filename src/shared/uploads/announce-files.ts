import { LiveAnnouncer } from '@angular/cdk/a11y';
import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Tells whoever cannot see the tiles which files there are by now. */
export const injectAnnounceFiles = (): ((files: readonly { name: string }[]) => void) => {
  const announcer = inject(LiveAnnouncer);
  const translate = inject(TranslateService);
  return (files) => {
    const names = files.map(({ name }) => name).filter(Boolean);
    void announcer.announce(translate.instant('common.uploadModal.filesAdded', { names: names.join(', ') }));
  };
};
