/*
 * Builds a second application, apart from the gateway, that holds the route groups for outside
 * hosts. Six groups register synchronously.
 */
import { createApp } from './platform/app';
import { embeddedRoutes } from './outside/embedded';
import { mailboxRoutes } from './outside/mailbox';
import { pictureRoutes } from './outside/pictures';
import { pluginRoutes } from './outside/plugins';
import { signInRoutes } from './outside/sign-in';
import { tileRoutes } from './outside/tiles';
import { vaultRoutes } from './outside/vault';
import { vendorRoutes } from './outside/vendor';

/** Everything that lives on other hosts than the gateway. */
export async function createOutside() {
  const app = await createApp('outside');
  for (const routes of [pluginRoutes, pictureRoutes, mailboxRoutes, signInRoutes, embeddedRoutes, tileRoutes])
    routes(app);
  // The vault and the vendor register asynchronously, so both are awaited before the application
  // is handed to the caller to listen.
  await vaultRoutes(app);
  await vendorRoutes(app);
  return app;
}
