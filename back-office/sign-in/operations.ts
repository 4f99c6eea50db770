import { envelope, plain, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { signInProfile } from './profile.ts';

interface SignIn {
  userId: string;
  password?: string;
  clientId?: string;
}

export const signInOperations: Operations = {
  svUserLoginService: plain.open<SignIn>(({ input, world }) => {
    const account = accountWithPassword(world, input.userId, input.password);
    if (!account || account.userType === 'I') {
      return { telvaroresponse: { errorMessage: 'The user name or password is not right.' } };
    }
    const session = world.openSession(account, input.clientId ?? account.clientIds[0]);
    return { telvaroresponse: signInProfile(world, session), pingresponse: {} };
  }),

  logoffSession: envelope(({ world, session }) => {
    world.endSession(session.token);
    return { recordUpdateStatus: ['Signed out.'] };
  }),
  getSessionTokenExtended: envelope(() => ({})),
};

function accountWithPassword(world: World, userId: string, password = '') {
  return world.accounts.find(
    (account) =>
      account.userId.toLowerCase() === userId.trim().toLowerCase() && account.password === password,
  );
}
