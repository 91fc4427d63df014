import type { Mail } from './platform/mails';
import type { Person } from './data/person';
import type { StoredRequest } from './data/requests';
import type { StoredCitizenRequest } from './data/citizen-requests';
import type { Courtesies } from './platform/courtesies';
import type { Fault, LogEntry } from './platform/traffic';

export type { LogEntry, Mail };

interface Peek {
  charges: Record<string, unknown>[];
  mails: Mail[];
  requests: StoredRequest[];
  citizenRequests: StoredCitizenRequest[];
  people: Omit<Person, 'password'>[];
}

/** Paths are matched by their beginning: "/profile" also stands for "/profile/family". */
type Aim = Pick<Fault, 'path' | 'method'> & { times?: number };

/** Steers the running platform from a test; see the control endpoint in the README. */
export class PlatformControl {
  constructor(private readonly gateway = 'http://localhost:8081') {}

  /** Back to the state of a fresh start. */
  reset = () => this.send<object>('POST', 'reset');

  delay = (aim: Aim & { ms: number }) => this.send<object>('POST', 'delay', aim);

  /**
   * Status 0 drops the connection, as a lost network does. With `late` the request is carried out first, and this
   * takes the place of its answer.
   */
  fail = (aim: Aim & Pick<Fault, 'body' | 'late'> & { status: number }) =>
    this.send<object>('POST', 'fail', aim);

  expireTokens = (options: { accessOnly?: boolean } = {}) =>
    this.send<object>('POST', 'expire-tokens', options);

  /** How obliging the platform is with purchases: at its start it is not. */
  courtesies = (changes: Partial<Courtesies>) => this.send<Courtesies>('POST', 'courtesies', changes);

  log = (path = '', server: LogEntry['server'] = 'gateway') =>
    this.send<LogEntry[]>('GET', `log?${new URLSearchParams({ path, server }).toString()}`);

  clearLog = () => this.send<object>('DELETE', 'log');

  /** What the parts of the platform show of their state; `Shown` types what a feature adds. */
  peek = <Shown = unknown>() => this.send<Peek & Shown>('GET', 'state');

  /** Payments that went through. */
  charges = async () => (await this.peek()).charges;

  /** What the platform knows of a citizen. */
  profileOf = async (firstName = 'Camille') =>
    (await this.peek()).people.find(({ profile }) => profile.firstName === firstName)?.profile;

  private async send<Answer>(method: string, path: string, body?: object): Promise<Answer> {
    const answer = await fetch(`${this.gateway}/__control/${path}`, {
      method,
      ...(body && { headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body) }),
    });
    if (!answer.ok) throw new Error(`The control endpoint answered ${answer.status}: ${await answer.text()}`);
    return (await answer.json()) as Answer;
  }
}
