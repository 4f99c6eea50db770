/*
 * Lets staff see how a user signs in, and clear or remove the user's multi-factor device. The
 * operations get the account through userOf, which checks the right of the staff member first, and
 * then read or change that account directly. Two of them answer in the provider's form and two in
 * the usual envelope.
 */
import type { Account } from '../model.ts';
import { envelope, plainRules, Refusal, shape, type Operations } from '../operation.ts';
import { checkStaff, isLocked } from '../sign-in/accounts.ts';
import type { Session, World } from '../world.ts';

const adminCode = 'INTERNALADMIN-CLEARMFADEVICE';

/** The multi-factor provider, as the back office passes its words on. */
const provider = shape({
  ...plainRules,
  // Success and refusal use the same field: errorMsg is 'OK' or holds the texts of the refusal, so
  // the receiver has to compare it with 'OK'.
  reply: (result) => ({ responseBody: { errorMsg: 'OK', ...result } }),
  information: (text) => ({ errorMsg: text }),
  refuse: (texts) => ({ responseBody: { errorMsg: texts.join(' ') } }),
});

export const deviceOperations: Operations = {
  adminTelvaroGetUserMfaDetails: envelope<{ externalUserId: string }>(
    ({ input, world, session }) => {
      const account = userOf(world, session, input.externalUserId);
      // Without a temporary password the end counts as Infinity, so the password isn't shown as
      // expired.
      return {
        userAccountDetails: [
          {
            userId: account.userId,
            userName: `${account.lastName}, ${account.firstName}`,
            userAccountEmail: account.emailAddress,
            lastPasswordUpdateDate: '',
            lastPasswordUpdateTime: '',
            passwordIsExpired: (account.temporaryPasswordEnds ?? Infinity) < world.now(),
            temporaryPasswordIssued: account.temporaryPasswordEnds !== undefined,
            verifyAccount: isLocked(account),
            mfaEmailAddress: account.device?.emailAddress ?? '',
            mfaMobileDevice: account.device?.mobilePhone ?? '',
            userMessage: account.multiFactor ? '' : 'This user signs in without a passcode.',
          },
        ],
      };
    },
  ),

  getUserMfaPingIdDetails: provider<{ userName: string }>(({ input, world, session }) => {
    const { device, isDeviceCleared } = userOf(world, session, input.userName);
    // A cleared device is still on the account, but is reported like a missing one.
    if (!device || isDeviceCleared) return { userDetails: { status: 'PENDING_ACTIVATION' } };
    return {
      userDetails: {
        status: 'ACTIVE',
        devicesDetails: [
          { phoneNumber: device.mobilePhone, email: device.emailAddress, enrollment: 'Enrolled' },
        ],
      },
    };
  }),

  restPingMfaDetails: provider<{ userName: string }>(({ input, world, session }) => {
    const account = userOf(world, session, input.userName);
    // The device's data stay, and only the flag makes getUserMfaPingIdDetails report a pending
    // activation. The account also stops being trusted.
    account.isDeviceCleared = true;
    account.trusted = false;
    return {};
  }),

  adminTelvaroResetRadivedMFADetails: envelope<{ externalUserId: string }>(
    ({ input, world, session }) => {
      const account = userOf(world, session, input.externalUserId);
      // Unlike the clearing above, this removes the data, so the details then show an empty email
      // address and phone number.
      delete account.device;
      return {};
    },
  ),
};

function userOf(world: World, session: Session, userId: string): Account {
  // Comes before the search, so somebody without this right isn't told whether a user exists.
  checkStaff(session, adminCode);
  const account = world.account(userId);
  if (!account) throw new Refusal('There is no user of this name.');
  return account;
}
