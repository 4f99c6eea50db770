import { randomInt } from 'node:crypto';
import type { Account } from '../model.ts';
import { Refusal } from '../operation.ts';
import type { Session, World } from '../world.ts';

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

export function seesPayRates({ rights, hidesPayRates }: Account): boolean {
  return rights === 'all' && !hidesPayRates;
}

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

/** Who of our staff uses the session, for themselves or for a user. */
export function staffOf({
  account,
  staff,
}: Pick<Session, 'account' | 'staff'>): Account | undefined {
  return account.userType === 'I' ? account : staff;
}

/** The name of who acts: our staff answer for what they do in a user's name. */
export function actorIn(session: Pick<Session, 'account' | 'staff'>): string {
  const { firstName, lastName } = staffOf(session) ?? session.account;
  return `${firstName} ${lastName}`;
}

/** Refuses everybody but our staff, and those of them without the admin code that it takes. */
export function checkStaff(session: Session, adminCode?: string): void {
  const staff = staffOf(session);
  if (!staff || (adminCode && !staff.adminCodes.includes(adminCode))) {
    throw new Refusal('Only our staff can do this.');
  }
}

export function samePerson(world: World, account: Account, userType: Account['userType']) {
  return world.accounts.filter(
    (other) => other.person === account.person && other.userType === userType,
  );
}
