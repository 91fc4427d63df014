import { captureHandOff } from '@core/services/auth/hand-off';
import { askAhead } from './app/ahead';
import { showStartFailure } from './app/start-failure';

const start = async () => {
  // Small, so that it runs while the program itself is still on its way.
  captureHandOff(window);
  askAhead(window).catch(() => undefined);

  await import('./program');
};

// In a frame, an article could sign its reader out. The phone apps have no web host whose headers forbid it.
if (window.top !== window) document.body.replaceChildren();
else
  start().catch((error: unknown) => {
    console.error(error);
    showStartFailure(document);
  });
