/*
 * Starts the servers one after another, the gateway, the outside services and, when a web root is
 * set, the client, then prints where to find them. Each start is awaited, so the addresses appear
 * only once the servers listen.
 */
import type { FastifyInstance } from 'fastify';
import { demoPassword } from './data/people';
import { createGateway } from './gateway';
import { createOutside } from './outside';
import { gatewayUrl, outsideUrl, ports, webRoot, webUrl } from './settings';
import { createWeb } from './web';

/**
 * The variable is the name of the setting to mention when the port is taken.
 */
async function listen(app: FastifyInstance, port: number, variable: string) {
  try {
    // Reached from this machine only, by either address family.
    await app.listen({ port, host: 'localhost' });
  } catch (error) {
    const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
    console.error(busy ? `Port ${port} is in use. Free it, or choose another with ${variable}.` : error);
    // Ends the whole process, including servers that already started, so the platform never runs
    // in part.
    process.exit(1);
  }
}

await listen(await createGateway(), ports.gateway, 'NUVIK_GATEWAY_PORT');
await listen(await createOutside(), ports.outside, 'NUVIK_OUTSIDE_PORT');
if (webRoot) {
  await listen(createWeb(webRoot), ports.web, 'NUVIK_WEB_PORT');
  console.log(`Client            ${webUrl}`);
}

console.log(`Gateway           ${gatewayUrl}
Outside services  ${outsideUrl}
Mailbox           ${outsideUrl}/mailbox
Sign in as        camille.gagnon@example.com / ${demoPassword}`);
