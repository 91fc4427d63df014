/*
 * Assembles the gateway application from its route groups. Upload parsing, control routes and
 * upload routes go on the application itself, while the feature routes go into a child scope where
 * the access guard is installed first. Creating the application does not open a port; the caller
 * does that.
 */
import multipart from '@fastify/multipart';
import { guardAccess } from './platform/access';
import { createApp } from './platform/app';
import { uploadRoutes } from './platform/uploads';
import { addressRoutes } from './routes/address';
import { authRoutes } from './routes/auth';
import { cardRoutes } from './routes/cards';
import { citizenRequestRoutes } from './routes/citizen-requests';
import { cityRoutes } from './routes/city';
import { controlRoutes } from './routes/control';
import { externalAuthRoutes } from './routes/external-auth';
import { familyRoutes } from './routes/family';
import { marketRoutes } from './routes/market';
import { marketCartRoutes } from './routes/market-cart';
import { noticeRoutes } from './routes/notices';
import { organisationRoutes } from './routes/organisations';
import { parkingRoutes } from './routes/parking';
import { paymentRoutes } from './routes/payments';
import { profileRoutes } from './routes/profile';
import { requestRoutes } from './routes/requests';
import { subscriptionRoutes } from './routes/subscriptions';

/**
 * Each entry is called with the guarded scope and its result is not awaited, so a route group
 * added here has to register its routes synchronously.
 */
const features = [
  authRoutes,
  organisationRoutes,
  profileRoutes,
  noticeRoutes,
  cityRoutes,
  addressRoutes,
  requestRoutes,
  citizenRequestRoutes,
  familyRoutes,
  marketRoutes,
  marketCartRoutes,
  cardRoutes,
  subscriptionRoutes,
  paymentRoutes,
  parkingRoutes,
  externalAuthRoutes,
];

export async function createGateway() {
  const app = await createApp('gateway');
  // At most one file per request, of up to 25 MiB, which is 26,214,400 bytes.
  await app.register(multipart, { limits: { fileSize: 25 * 1024 * 1024, files: 1 } });
  controlRoutes(app);
  uploadRoutes(app);
  // Fastify gives the callback a scope of its own: hooks added to it cover the routes inside, not
  // the control and upload routes on the parent.
  await app.register(async (api) => {
    guardAccess(api);
    for (const routes of features) routes(api);
  });
  return app;
}
