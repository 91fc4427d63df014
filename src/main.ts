import { captureHandOff } from '@core/services/auth/hand-off';
import { askAhead } from './app/ahead';
import { showStartFailure } from './app/start-failure';

const start = () => {
  // Small, so that it runs while the program itself is still on its way.
  captureHandOff(window);
  askAhead(window).catch(() => undefined);

  import('./program').catch((error: unknown) => {
    console.error(error);
    showStartFailure(document);
  });
};

// In a frame, an article could sign its reader out. The phone apps have no web host whose headers forbid it.
if (window.top === window) start();
else document.body.replaceChildren();
