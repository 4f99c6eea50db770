/*
 * Checks who is asking, opens a session in the world and answers with a sign-in profile. Two wire
 * formats are in use: `webAuth` for signing in and changing portals, `staffAuth` for the two calls
 * that wrap their input in `JSONIN`. Handlers first settle the account, by password, by a session
 * of the same person or by a staff session. The two `webAuth` handlers then share `enter`, which
 * checks the client and opens the session, and put the reply of the passcode step beside the
 * profile.
 */
import type { PingResponse, SignInReply } from '../../src/app/core/session/sign-in-profile.ts';
import type { Account } from '../model.ts';
import { Refusal, shape, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { checkPassword, staffOf } from './accounts.ts';
import { startPasscodeStep } from './multi-factor.ts';
import { signInProfile } from './profile.ts';

/** A plain object answered by a sign-in profile beside the word of the multi-factor provider. */
const webAuth = shape({
  read: async (request) => (await request.json()) as Record<string, unknown>,
  reply: (result) => result,
  information: (text) => ({ telvaroresponse: { errorMessage: text } }),
  // Texts are joined into one string, and an empty `pingresponse` keeps the same two keys that a
  // successful reply has.
  refuse: (texts) => ({ telvaroresponse: { errorMessage: texts.join(' ') }, pingresponse: {} }),
  write: (reply) => Response.json(reply),
});

/** `JSONIN` answered by a sign-in profile as `JSONOUT`. */
const staffAuth = shape({
  read: async (request) => ((await request.json()) as { JSONIN: Record<string, unknown> }).JSONIN,
  reply: (result) => ({ JSONOUT: result }),
  information: (text) => ({ errorMessage: text }),
  refuse: (texts) => ({ JSONOUT: { errorMessage: texts.join(' ') } }),
  write: (reply) => Response.json(reply),
});

interface SignIn {
  userId: string;
  password?: string;
  clientId?: string;
  dlnk?: string;
  mblRequest: boolean;
  sessionToken?: string;
}

interface PortalToggle {
  userId: string;
  userType: 'C' | 'E';
  requestType: 'TOGGLE' | 'JOIN';
  password?: string;
  clientId?: string;
  dlnk?: string;
}

export const webAuthOperations: Operations = {
  svUserLoginService: webAuth.open<SignIn>(({ input, world }) => {
    // The token counts only when the password is missing altogether. An empty password is still a
    // given one and goes to `checkPassword`, as does a request with neither.
    const account =
      input.password === undefined && input.sessionToken
        ? accountOfSamePerson(world, input.userId, input.sessionToken)
        : checkPassword(world, input.userId, input.password ?? '');
    // Stands after the account is settled, because the user type is read from it.
    if (account.userType === 'I') throw new Refusal('Please use the sign-in page for staff.');
    const reply = enter(world, account, input);
    reply.telvaroresponse.responseProfile.mobileRequest = input.mblRequest;
    // The page asks for the client first; the passcode goes out when the choice has arrived.
    const clientIsOpen = account.clientIds.length > 1 && !input.clientId;
    // With clients 1001 and 1002 and no `clientId`, `enter` falls back to 1001 and `pingresponse`
    // stays empty. The next request names the client, and that one starts the passcode step.
    return {
      ...reply,
      pingresponse: clientIsOpen ? {} : startPasscodeStep(world, account, account.trusted),
    };
  }),

  callWebAuthPortalToggle: webAuth<PortalToggle>(({ input, world, session }) => {
    const account = accountOfSamePerson(world, input.userId, session.token);
    const entersOtherPortal = account.userType !== session.account.userType;
    // TOGGLE has to change the user type and JOIN has to keep it. From a "C" session to an "E"
    // account, TOGGLE gives true and true and goes on, while JOIN gives true and false and is
    // refused.
    if (entersOtherPortal !== (input.requestType === 'TOGGLE')) {
      throw new Refusal('This account does not belong to the portal that was asked for.');
    }
    // A password that was sent is checked even where none was needed. Without one, the account's
    // own setting decides on a toggle, and the answer is an ordinary reply instead of a refusal:
    // no session has been opened yet, and the page can repeat the request with the password.
    if (input.password !== undefined) {
      checkPassword(world, input.userId, input.password);
    } else if (entersOtherPortal && account.askPasswordOnToggle) {
      return {
        telvaroresponse: {
          validateTogglePassword: true,
          errorMessage: 'Please enter the password of the account that you want to use.',
        },
        pingresponse: {},
      };
    }
    // The staff member behind the current session is handed to the new one, so that a further
    // toggle still finds them.
    return {
      ...enter(world, account, input, session.staff),
      // Staff have proven who they are.
      pingresponse: startPasscodeStep(world, account, !!session.staff),
    };
  }),

  getSessionTokenGenerated: staffAuth.open<{ email: string; password: string }>(
    ({ input, world }) => {
      const account = checkPassword(world, input.email, input.password);
      // An account without clients gets a session with an empty client id here, whereas `enter`
      // would refuse it.
      return signInProfile(world, world.openSession(account, account.clientIds[0] ?? ''));
    },
  ),

  getSessionTokenClientJoin: staffAuth<{ userId: string; clientId: string }>(
    ({ input, world, session }) => {
      const account = world.account(input.userId);
      const staff = staffOf(session);
      // The caller must be staff, the user must exist and the client must be one of theirs; the
      // three failures share one refusal.
      if (!staff || !account?.clientIds.includes(input.clientId)) {
        throw new Refusal('You cannot sign in as this user.');
      }
      const opened = world.openSession(account, input.clientId);
      opened.staff = staff;
      return signInProfile(world, opened);
    },
  ),
};

/** Opens a session of the account and answers with its profile. */
function enter(
  world: World,
  account: Account,
  { clientId = account.clientIds[0], dlnk }: { clientId?: string; dlnk?: string },
  staff?: Account,
): SignInReply & { pingresponse?: PingResponse } {
  // The default replaces a missing `clientId` alone. An account without clients leaves it
  // undefined and ends here too.
  if (!account.clientIds.includes(clientId))
    throw new Refusal('You have no access to this client.');
  // `Object.assign` writes into the session that was just opened instead of copying it, before the
  // profile is built from it.
  const session = Object.assign(world.openSession(account, clientId), { staff });
  const profile = signInProfile(world, session);
  if (dlnk) profile.responseProfile.deepLink = deepLinkTarget(world, account, clientId, dlnk);
  return { telvaroresponse: profile };
}

/** Who is signed in may use the other accounts of the same person without a password. */
function accountOfSamePerson(world: World, userId: string, sessionToken: string): Account {
  const account = world.account(userId);
  // An unknown user, a token without a session and a session of somebody else end in the same
  // refusal.
  if (!account || world.session(sessionToken)?.account.person !== account.person) {
    throw new Refusal('You have no access to this account.');
  }
  return account;
}

/** A link's code may name a client and a batch: "PAYROLLAPPROVALSUB-1002-4711". */
function deepLinkTarget(world: World, account: Account, currentClientId: string, code: string) {
  // The example above gives client 1002 and batch 4711. A code without dashes keeps the current
  // client and an empty batch number.
  const [deepLink, clientId = currentClientId, batchNumber = ''] = code.split('-');
  // The person may use another account for that client, so the link names the user id to change
  // to, or an empty one if there is none of the same type.
  const inThatClient = world.accounts.find(
    (other) =>
      other.person === account.person &&
      other.userType === account.userType &&
      other.clientIds.includes(clientId),
  );
  return {
    deepLink,
    clientId: Number(clientId),
    batchNumber,
    dlUserId: inThatClient?.userId ?? '',
  };
}
