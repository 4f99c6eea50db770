import { randomUUID } from 'node:crypto';
import type { Account } from './sign-in/accounts.ts';
import { Refusal } from './operation.ts';

/** Everything that the back office knows. Areas add what they keep as members of their own. */
export class World {
  /** The day on which this world was made; sample dates follow it. */
  readonly today: Date;
  clients: Client[] = [];
  employees: Employee[] = [];
  accounts: Account[] = [];
  /** What a real provider would have sent: passcodes, passwords, e-mails. Newest first. */
  messages: SentMessage[] = [];
  private readonly sessions = new Map<string, Session>();

  constructor(today: Date) {
    this.today = today;
  }

  openSession(account: Account, clientId: string): Session {
    const session = { token: randomUUID(), account, clientId };
    this.sessions.set(session.token, session);
    return session;
  }

  session(token: string): Session | undefined {
    return this.sessions.get(token);
  }

  endSession(token: string): void {
    this.sessions.delete(token);
  }

  client(clientId: string): Client {
    const client = this.clients.find((client) => client.clientId === clientId);
    if (!client) throw new Refusal('There is no such client.');
    return client;
  }

  send(to: string, subject: string, text: string): void {
    this.messages.unshift({ at: new Date().toISOString(), to, subject, text });
    console.log(`Sent to ${to}: ${subject}: ${text}`);
  }
}

export interface Session {
  token: string;
  account: Account;
  /** The company that the user works for at the moment. */
  clientId: string;
}

export interface SentMessage {
  at: string;
  to: string;
  subject: string;
  text: string;
}

/** A company that the provider serves. */
export interface Client {
  clientId: string;
  dbaName: string;
  legalName: string;
  type: 'PEO' | 'ASO';
  inOnboarding: boolean;
}

export interface Employee {
  employeeId: string;
  clientId: string;
  firstName: string;
  lastName: string;
}
