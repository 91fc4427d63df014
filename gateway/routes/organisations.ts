import type { FastifyInstance } from 'fastify';
import { configurationOf, coreConfiguration, organisationOf } from '../data/organisations';
import { menuOf } from '../data/menu';
import { townByTag, towns } from '../data/towns';
import { namedTown } from '../platform/access';
import { notFound } from '../platform/errors';
import { outsideUrl } from '../settings';

export function organisationRoutes(app: FastifyInstance) {
  const open = { config: { open: true } };

  app.get('/organisations', open, async ({ language }) =>
    towns.map((town) => organisationOf(town, language)),
  );

  app.get<{ Params: { tag: string } }>('/organisations/:tag', open, async ({ params, language }) => {
    const town = townByTag(params.tag);
    if (!town) throw notFound();
    return organisationOf(town, language);
  });

  app.get<{ Params: { subdomain: string } }>(
    '/organisations/subdomain/:subdomain',
    open,
    async ({ params, language }) => {
      const town = towns.find(({ subdomain }) => subdomain === params.subdomain);
      if (!town) throw notFound();
      return organisationOf(town, language);
    },
  );

  app.get('/configurations/platform', { config: { organisation: 'TAG' } }, async (request) =>
    configurationOf(namedTown(request)),
  );

  app.get(
    '/configurations/features',
    { config: { organisation: 'TAG' } },
    async (request) => namedTown(request).features,
  );

  app.get('/configurations/core', { config: { organisation: 'ALL' } }, async () => coreConfiguration);

  app.get('/configurations/iframemodules', { config: { organisation: 'ALL' } }, async () => ({
    calendar: { host: `${outsideUrl}/embedded/calendar?token={{token}}&lang={{lang}}` },
    consultation: { host: `${outsideUrl}/embedded/consultation?token={{token}}&lang={{lang}}` },
  }));

  app.get('/contents/menu', { config: { organisation: 'TAG' } }, async (request) => {
    const town = namedTown(request);
    return menuOf(town.menu, town.mobileMenu, request.language);
  });
}
