import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';
import { loadStartPage } from './app/load-start-page';
import { showStartFailure } from './app/start-failure';

void loadStartPage(window);

let started = false;

/** The page's content and the phone shell both report ready; the program starts on the first. */
const start = () => {
  if (started) return;
  started = true;
  platformBrowser()
    .bootstrapModule(AppModule)
    .catch((error: unknown) => {
      console.error(error);
      showStartFailure(document);
    });
};

if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', start);
// In a task of its own: the page stays responsive between the two.
else setTimeout(start);
document.addEventListener('deviceready', start);
