import { randomInt } from 'node:crypto';
import { Refusal } from '../operation.ts';
import type { PayCodeView } from '../payroll/timesheets.ts';
import type { World } from '../world.ts';

/**
 * Someone's way into one portal. A client user's account belongs to one client, an employee's to all
 * clients that employ them; `person` ties the accounts of one person together.
 */
export interface Account {
  userId: string;
  person: string;
  /** "C" client user, "E" employee, "I" internal staff. */
  userType: 'C' | 'E' | 'I';
  firstName: string;
  lastName: string;
  emailAddress: string;
  password: string;
  /** Set while the password is one that was sent: when it stops working. */
  temporaryPasswordEnds?: number;
  /** Entering from the person's other portal needs this account's password. */
  askPasswordOnToggle: boolean;
  wrongPasswords: number;
  emailConfirmed: boolean;
  multiFactor: boolean;
  /** Where passcodes go, once paired. */
  device?: { emailAddress: string; mobilePhone: string };
  /** Registered, but the device is still to be paired: that is done without a session. */
  awaitsDevice?: boolean;
  /** The user's browser is trusted: no passcode for now. */
  trusted: boolean;
  idleSeconds: number;
  /** Where the user works: one client for a client user, the employers of an employee. */
  clientIds: string[];
  /** An employee's record at each client. */
  employeeIds: Record<string, string>;
  rights: 'all' | 'few';
  adminCodes: string[];
  preferredLanguage: 'ENG' | 'SPA';
  /** Order of the dashboard widgets, as the portal saved it. */
  widgetPreferences?: object;
  notifications: Notification[];
  /** Menu codes of the reports that the user starred. */
  reportFavorites?: string[];
  /** The columns of the user's timesheets */
  payCodeView?: PayCodeView[];
}

export interface Notification {
  userMessageId: string;
  messageSubject: string;
  messageFromId: string;
  messageSentDate: string;
  messageSentTime: string;
  messageBodyHtml: string;
  readFlag: boolean;
}

export const newAccount: Omit<Account, 'userId' | 'person' | 'userType' | 'password'> = {
  firstName: '',
  lastName: '',
  emailAddress: '',
  askPasswordOnToggle: false,
  wrongPasswords: 0,
  emailConfirmed: true,
  multiFactor: false,
  trusted: false,
  idleSeconds: 1800,
  clientIds: [],
  employeeIds: {},
  rights: 'all',
  adminCodes: [],
  preferredLanguage: 'ENG',
  notifications: [],
};

const allowedWrongPasswords = 5;

export function isLocked(account: Account): boolean {
  return account.wrongPasswords >= allowedWrongPasswords;
}

/** Finds the account of a user name and password, or refuses without telling which was wrong. */
export function checkPassword(world: World, userId: string, password: string): Account {
  const account = world.account(userId);
  if (account && isLocked(account)) {
    throw new Refusal(
      'Your account is locked after too many attempts. Please use "Forgot Password" to open it again.',
    );
  }
  if (account?.password !== password) {
    if (account) account.wrongPasswords++;
    throw new Refusal('The user name or password is incorrect. Please try again.');
  }
  account.wrongPasswords = 0;
  return account;
}

/** Refuses a password that breaks the rules which the portal lists beside its fields. */
export function checkNewPassword(password: string): void {
  const rules = [/[A-Z]/, /[a-z]/, /\d/, /[^A-Za-z0-9]/, /^.{8,16}$/su];
  if (!rules.every((rule) => rule.test(password))) {
    throw new Refusal('The new password does not meet the rules. Please choose another one.');
  }
}

/** Gives the account a password that works for a day and must then be changed. */
export function sendTemporaryPassword(world: World, account: Account): void {
  account.password = `Temp-${randomInt(100_000, 1_000_000)}x`;
  account.temporaryPasswordEnds = world.now() + 24 * 3_600_000;
  account.wrongPasswords = 0;
  world.send({
    to: account.emailAddress,
    text: `Your temporary password is ${account.password}. It works for 24 hours.`,
    code: account.password,
  });
}

export function samePerson(world: World, account: Account, userType: Account['userType']) {
  return world.accounts.filter(
    (other) => other.person === account.person && other.userType === userType,
  );
}
