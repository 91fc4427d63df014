import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { setTimeout as sleep } from 'node:timers/promises';
import { keepState } from './state';

export interface LogEntry {
  server: 'gateway' | 'outside';
  method: string;
  path: string;
  query: Record<string, unknown>;
  headers: Record<string, unknown>;
  body?: unknown;
  status?: number;
}

/** What a test asked for: it holds for the next `times` requests under `path`. */
export interface Fault {
  path: string;
  method?: string;
  times: number;
  ms?: number;
  status?: number;
  body?: unknown;
}

export const traffic = keepState(() => ({ faults: [] as Fault[], log: [] as LogEntry[] }));

const secret = /password|token|authorization/i;

/** Keeps secrets out of the log, at any depth. */
function redact(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(redact);
  if (value === null || typeof value !== 'object' || Buffer.isBuffer(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      secret.test(name) && member ? '***' : redact(member),
    ]),
  );
}

const pathOf = (request: FastifyRequest) => request.url.split('?')[0] ?? '';

function takeFault(request: FastifyRequest, wanted: (fault: Fault) => boolean) {
  const fault = traffic.faults.find(
    (entry) =>
      entry.times > 0 &&
      wanted(entry) &&
      pathOf(request).startsWith(entry.path) &&
      (!entry.method || entry.method.toUpperCase() === request.method),
  );
  if (fault) fault.times -= 1;
  return fault;
}

async function misbehave(request: FastifyRequest, reply: FastifyReply) {
  const delay = takeFault(request, (fault) => fault.ms !== undefined);
  if (delay) await sleep(delay.ms);
  const failure = takeFault(request, (fault) => fault.status !== undefined);
  if (!failure) return;
  // Status 0 stands for a network that drops the connection.
  if (failure.status === 0) {
    reply.hijack();
    request.raw.destroy();
    return;
  }
  const body = failure.body ?? { statusCode: failure.status, messages: ['The platform failed on request'] };
  await reply.code(failure.status ?? 500).send(body);
}

/** Logs each request and lets tests delay or fail it; the control endpoint itself stays out of both. */
export function watchTraffic(app: FastifyInstance, server: LogEntry['server']) {
  const entries = new WeakMap<FastifyRequest, LogEntry>();
  const watched = (request: FastifyRequest) =>
    request.method !== 'OPTIONS' && !request.url.startsWith('/__control');

  app.addHook('onRequest', async (request, reply) => {
    if (!watched(request)) return;
    const entry: LogEntry = {
      server,
      method: request.method,
      path: pathOf(request),
      query: redact(request.query) as Record<string, unknown>,
      headers: { ...request.headers },
    };
    entries.set(request, entry);
    traffic.log.push(entry);
    if (traffic.log.length > 5000) traffic.log.shift();
    await misbehave(request, reply);
  });
  app.addHook('preHandler', async (request) => {
    const entry = entries.get(request);
    // Card numbers stay with the vault.
    if (entry && request.body !== undefined && !entry.path.startsWith('/vault/'))
      entry.body = redact(request.body);
  });
  app.addHook('onResponse', async (request, reply) => {
    const entry = entries.get(request);
    if (entry) entry.status = reply.statusCode;
  });
}
