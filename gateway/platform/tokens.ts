import { createHmac } from 'node:crypto';
import { newId } from '../values/ids';
import { keepState } from './state';

export const signIns = keepState(() => ({
  /** How often each session has been refreshed, and when last. */
  sessions: new Map<string, { turn: number; since: number }>(),
  tokensGoodAfter: { access: 0, refresh: 0 },
  /** What the external sign-in provider approved, by the code it handed out. */
  codes: new Map<string, { identifier: string; role: string }>(),
}));

const accessTokenSeconds = 15 * 60;

/** A page that is left during a refresh never learns the new token, and comes back with the old one. */
const graceSeconds = 60;

/** Guards nothing but invented data; being fixed, it lets sign-ins outlive a restart of the platform. */
const signingKey = 'local platform';

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (content: string) => createHmac('sha256', signingKey).update(content).digest('base64url');

export function writeToken(payload: object) {
  const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(payload)}`;
  return `${content}.${sign(content)}`;
}

/** The payload of a token of ours, expired or not. */
export function openToken<Payload>(token: string | undefined): (Payload & { exp: number }) | undefined {
  const [header, payload, signature] = (token ?? '').split('.');
  if (!payload || sign(`${header}.${payload}`) !== signature) return undefined;
  return JSON.parse(Buffer.from(payload, 'base64url').toString()) as Payload & { exp: number };
}

export const hasExpired = ({ exp }: { exp: number }) => exp * 1000 <= Date.now();

interface Session {
  kind: 'access' | 'refresh';
  sub: string;
  org: string;
  session: string;
  /** Counts the refreshes of a session: the latest refresh token is good, and for a while the one before. */
  turn: number;
  issued: number;
}

export function signIn(sub: string, org: string, session = newId(), turn = 0) {
  if (signIns.sessions.get(session)?.turn !== turn)
    signIns.sessions.set(session, { turn, since: Date.now() });
  const issued = Math.max(
    Date.now(),
    signIns.tokensGoodAfter.access + 1,
    signIns.tokensGoodAfter.refresh + 1,
  );
  const iat = Math.floor(issued / 1000);
  const exp = iat + accessTokenSeconds;
  const common = { sub, org, iat, session, turn, issued };
  return {
    exp,
    iat,
    sub,
    org,
    accessToken: writeToken({ ...common, kind: 'access', exp }),
    refreshToken: writeToken({ ...common, kind: 'refresh', exp: iat + 30 * 24 * 3600 }),
  };
}

export function readSession(token: string | undefined, kind: Session['kind']) {
  const session = openToken<Session>(token);
  if (session?.kind !== kind || hasExpired(session)) return undefined;
  return session.issued > signIns.tokensGoodAfter[kind] ? session : undefined;
}

export function refreshSession(token: string) {
  const session = readSession(token, 'refresh');
  if (!session) return undefined;
  const { turn, since } = signIns.sessions.get(session.session) ?? { turn: session.turn, since: 0 };
  const isRepeated = session.turn === turn - 1 && Date.now() < since + graceSeconds * 1000;
  if (session.turn !== turn && !isRepeated) return undefined;
  return signIn(session.sub, session.org, session.session, session.turn + 1);
}
