import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { Readable } from 'node:stream';
import { setImmediate as written, setTimeout as sleep } from 'node:timers/promises';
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
  /** The request is carried out all the same; only its answer is lost. */
  late?: boolean;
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

const bodyOf = ({ status, body }: Fault) =>
  body ?? { statusCode: status, messages: ['The platform failed on request'] };

async function slowDown(request: FastifyRequest) {
  const delay = takeFault(request, (fault) => fault.ms !== undefined);
  if (delay) await sleep(delay.ms);
}

/** Answers what is still to go wrong once the request has been carried out. */
async function misbehave(request: FastifyRequest, reply: FastifyReply): Promise<Fault | undefined> {
  const failure = takeFault(request, (fault) => fault.status !== undefined);
  if (!failure || failure.late) return failure;
  await slowDown(request);
  // Status 0 stands for a network that drops the connection.
  if (failure.status === 0) {
    reply.hijack();
    request.raw.destroy();
    return undefined;
  }
  await reply.code(failure.status ?? 500).send(bodyOf(failure));
  return undefined;
}

/**
 * An answer that breaks off. It has begun: where nothing came back on a connection used before, browsers send the
 * request once more by themselves.
 */
async function* breakOff() {
  yield ' ';
  await written();
  throw new Error('Dropped on request');
}

function loseAnswer(reply: FastifyReply, failure: Fault): unknown {
  reply.removeHeader('content-length');
  if (failure.status === 0) {
    // A type that is sent as it is, uncompressed.
    reply.code(200).type('application/octet-stream');
    return Readable.from(breakOff());
  }
  reply.code(failure.status ?? 500).type('application/json');
  return JSON.stringify(bodyOf(failure));
}

/** Logs each request and lets tests delay or fail it; the control endpoint itself stays out of both. */
export function watchTraffic(app: FastifyInstance, server: LogEntry['server']) {
  const entries = new WeakMap<FastifyRequest, LogEntry>();
  const losses = new WeakMap<FastifyRequest, Fault>();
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
    const loss = await misbehave(request, reply);
    if (loss) losses.set(request, loss);
  });
  // By now the request has come in whole: it is carried out even if the caller does not wait.
  app.addHook('preValidation', async (request) => {
    if (watched(request)) await slowDown(request);
  });
  app.addHook('preHandler', async (request) => {
    const entry = entries.get(request);
    // Card numbers stay with the vault.
    if (entry && request.body !== undefined && !entry.path.startsWith('/vault/'))
      entry.body = redact(request.body);
  });
  app.addHook('onSend', async (request, reply, payload) => {
    const loss = losses.get(request);
    return loss ? loseAnswer(reply, loss) : payload;
  });
  app.addHook('onResponse', async (request, reply) => {
    const entry = entries.get(request);
    if (entry) entry.status = reply.statusCode;
  });
}
