import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import type { Session, World } from '../world.ts';

type Kept = Omit<Session, 'account' | 'staff'> & { userId: string; staffId?: string };

/** Who is signed in stays so when the back office begins anew, as it does with each change of its files. */
export function storeSessions(world: World, file: string): void {
  const sessions = [...world.sessions.values()].map(({ account, staff, ...session }): Kept => ({
    ...session,
    userId: account.userId,
    staffId: staff?.userId,
  }));
  // The end may come while it writes.
  writeFileSync(`${file}.new`, JSON.stringify(sessions), { mode: 0o600 });
  renameSync(`${file}.new`, file);
}

export function restoreSessions(world: World, file: string): void {
  if (!existsSync(file)) return;
  for (const { userId, staffId, ...session } of JSON.parse(readFileSync(file, 'utf8')) as Kept[]) {
    const account = world.account(userId);
    const staff = staffId === undefined ? undefined : world.account(staffId);
    if (account) world.sessions.set(session.token, { ...session, account, staff });
  }
}
