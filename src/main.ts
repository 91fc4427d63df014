import { captureHandOff } from '@core/services/auth/hand-off';
import { askAhead } from './app/ahead';
import { showStartFailure } from './app/start-failure';

// Small, so that it runs while the program itself is still on its way.
captureHandOff(window);
askAhead(window).catch(() => undefined);

import('./program').catch((error: unknown) => {
  console.error(error);
  showStartFailure(document);
});
