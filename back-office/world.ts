import { randomUUID } from 'node:crypto';
import type { Advertisement } from './dashboard/advertisements.ts';
import type { Batch } from './ledger/batch.ts';
import type { Shelf } from './documents/shelf.ts';
import type { Client, Employee } from './model.ts';
import { Refusal } from './operation.ts';
import type { BatchNote } from './payroll/notes.ts';
import type { PayrollRun } from './payroll/run.ts';
import type { PublishedFile } from './reports/published-files.ts';
import type { Account } from './sign-in/accounts.ts';
import { Passcodes } from './sign-in/passcodes.ts';
import type { SupportCase } from './support/operations.ts';

/** Everything that the back office knows. An area adds what it keeps as a member of its own. */
export class World {
  /** The day on which this world was made; sample dates follow it. */
  readonly today: Date;
  clients: Client[] = [];
  employees: Employee[] = [];
  /** Payrolls that were paid, for each client in the order in which they were paid. */
  batches: Batch[] = [];
  publishedFiles: PublishedFile[] = [];
  /** Payrolls that were not paid yet. */
  payrollRuns: PayrollRun[] = [];
  /** Newest first */
  batchNotes: BatchNote[] = [];
  supportCases: SupportCase[] = [];
  /** By client, and by client and employee. */
  readonly documents = new Map<string, Promise<Shelf>>();
  accounts: Account[] = [];
  news: { userType: 'C' | 'E'; title: string; text: string }[] = [];
  advertisements: Advertisement[] = [];
  /** What a real provider would have sent: passcodes, passwords, user names. Newest first. */
  messages: SentMessage[] = [];
  readonly passcodes = new Passcodes(this);
  private readonly sessions = new Map<string, Session>();
  private clockAhead = 0;

  constructor(today: Date) {
    this.today = today;
  }

  /** The time in milliseconds; a test moves it on to see passcodes and sessions expire. */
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
  /** One of our staff acts for the user. */
  byStaff?: boolean;
  /** A passcode was entered in this session to change direct deposits. */
  passcodeChecked?: boolean;
  /** Passcodes sent to confirm the e-mail address. */
  emailPasscodes?: number;
}

export interface SentMessage {
  at: string;
  to: string;
  text: string;
  /** The passcode, password or user name in it. */
  code: string;
}
