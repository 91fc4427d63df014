import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { TranslateService } from '@ngx-translate/core';
import { showStartFailure } from './start-failure';

/** The script of a page could not be read: without a connection, or because the server has a newer program. */
export const onNavigationFailure = ({ url }: NavigationError): void => {
  const { document, location, navigator } = inject(WINDOW);
  if (!inject(Router).lastSuccessfulNavigation()) showStartFailure(document);
  else if (navigator.onLine) location.assign(url);
  else inject(MessageService).error(inject(TranslateService).instant('common.unknownError'));
};
