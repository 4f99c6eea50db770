import { randomUUID } from 'node:crypto';
import type { Account, Client, Employee, Rights } from './model.ts';
import { Refusal } from './refusal.ts';
import { Dice } from './sample/dice.ts';

/** The companies, their people and users, and the clock. What else there is, the areas `keep`. */
export class World {
  /** The day on which this world was made; sample dates follow it. */
  readonly today: Date;
  readonly rights: Rights[];
  /** A world of the same day that nobody changes: what was paid is copied from it. */
  readonly model?: World;
  clients: Client[] = [];
  employees: Employee[] = [];
  accounts: Account[] = [];
  /** What a real provider would have sent: passcodes, passwords, user names. Newest first. */
  messages: SentMessage[] = [];
  private readonly seed: number;
  readonly sessions = new Map<string, Session>();
  private clockAhead: number;

  constructor(facts: { today: Date; seed: number; rights: Rights[]; model?: World }) {
    this.today = facts.today;
    this.seed = facts.seed;
    this.rights = facts.rights;
    this.model = facts.model;
    this.clockAhead = facts.today.getTime() - Date.now();
  }

  /**
   * Dice of their own for each subject, so that one more roll changes nothing else:
   * `world.dice(employeeId, 'loans')`.
   */
  dice(...subject: string[]): Dice {
    return new Dice(this.seed, ...subject);
  }

  /** In milliseconds, from `today` on; a test moves it on to see passcodes and sessions expire. */
  now(): number {
    return Date.now() + this.clockAhead;
  }

  moveClock(minutes: number): void {
    this.clockAhead += minutes * 60_000;
  }

  openSession(account: Account, clientId: string): Session {
    const session = { token: randomUUID(), account, clientId, lastUsed: this.now() };
    this.sessions.set(session.token, session);
    return session;
  }

  /** The session of a token, unless it was left idle too long. Asking counts as using it. */
  session(token: string | undefined): Session | undefined {
    const session = this.sessions.get(token ?? '');
    if (!session || this.now() - session.lastUsed > session.account.idleSeconds * 1000) {
      return undefined;
    }
    session.lastUsed = this.now();
    return session;
  }

  endSession(token: string): void {
    this.sessions.delete(token);
  }

  client(clientId: string): Client {
    const client = this.clients.find((client) => client.clientId === clientId);
    if (!client) throw new Refusal('There is no such client.');
    return client;
  }

  account(userId: string): Account | undefined {
    const wanted = userId.trim().toLowerCase();
    return this.accounts.find((account) => account.userId.toLowerCase() === wanted);
  }

  send(message: Omit<SentMessage, 'at'>): void {
    this.messages.unshift({ at: new Date(this.now()).toISOString(), ...message });
    console.log(`Sent to ${message.to}: ${message.text}`);
  }
}

export interface Session {
  token: string;
  account: Account;
  /** The company that the user works for at the moment; "" for internal staff. */
  clientId: string;
  lastUsed: number;
  /** Who of our staff acts for the user; they come back to the same session. */
  staff?: Account;
  /** A passcode was entered in this session to change direct deposits. */
  passcodeChecked?: boolean;
  /** Passcodes sent to confirm the e-mail address. */
  emailPasscodes?: number;
}

interface SentMessage {
  at: string;
  to: string;
  text: string;
  /** The passcode, password or user name in it. */
  code: string;
}

const samples: ((world: World) => unknown)[] = [];

/**
 * Something that an area keeps: `const cases = keep((): SupportCase[] => [])`, read and changed as
 * `cases(world)`. Its sample is made at the start, before anybody changes the world, and may read
 * what other areas keep.
 */
export function keep<T extends object>(sample: (world: World) => T): (world: World) => T {
  const kept = new WeakMap<World, T>();
  const read = (world: World) => remembered(kept, world, () => sample(world));
  samples.push(read);
  return read;
}

/**
 * The same for each client, employee or account: `loans(world, employee)`. There are many of them, so
 * a sample is made at the first look; it should follow from dice and from what nobody changes.
 */
export function keepEach<Owner extends object, T extends object>(
  sample: (world: World, owner: Owner) => T,
): (world: World, owner: Owner) => T {
  const kept = new WeakMap<Owner, T>();
  return (world, owner) => remembered(kept, owner, () => sample(world, owner));
}

export function makeSamples(world: World): void {
  for (const sample of samples) sample(world);
}

function remembered<Owner extends object, T>(
  kept: WeakMap<Owner, T>,
  owner: Owner,
  make: () => T,
): T {
  const found = kept.get(owner) ?? make();
  kept.set(owner, found);
  return found;
}
