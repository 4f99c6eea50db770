/*
 * Handles the second step of a sign-in: it decides whether a device must be paired, a passcode
 * typed, or nothing more done. Pairing takes two calls, one that sends a passcode and one that
 * checks it and stores the device on the account. With a device on the account, the passcode goes
 * out together with the sign-in reply, and a later call checks it. What joins the calls is the
 * `sessionId` that sending returned, which is the passcode's id and not the portal session's
 * token.
 */
import type { PingResponse } from '../../src/app/core/session/sign-in-profile.ts';
import type { Account } from '../model.ts';
import { plain, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { passcodes } from './passcodes.ts';

const passcodeMinutes = 5;

/** What the provider says to a sign-in; a paired device gets its passcode now. */
export function startPasscodeStep(
  world: World,
  { multiFactor, device, isDeviceCleared }: Account,
  trusted: boolean,
): PingResponse {
  if (!multiFactor) return {};
  // Looked at before `trusted`, so even a trusted browser has to pair when the account has no
  // device.
  if (!device || isDeviceCleared)
    return { status: 'PENDING_ACTIVATION', responseInfo: 'NO DEVICES PAIRED.' };
  if (trusted) return { status: 'ACTIVE', responseInfo: 'SKP_MF_PRCSS' };
  // Building this reply sends the passcode, to the phone if there is one and else by e-mail. The
  // masks keep the first character before the @ (`tess` becomes `t***`) and the last four digits
  // of the phone; an empty value stays empty.
  return {
    status: 'ACTIVE',
    responseInfo: '',
    sessionId: passcodes(world).send(device.mobilePhone || device.emailAddress, passcodeMinutes),
    mfaEmailVal: device.emailAddress.replace(/(?<=^.).*(?=@)/, '***'),
    mfaPhVal: device.mobilePhone.replace(/\d(?=\d{4})/g, '*'),
  };
}

interface Pairing {
  userId: string;
  emailAddress: string;
  mobilePhone: string;
}

interface PasscodeCheck {
  userId: string;
  otp: string;
  sessionId: string;
  sessionToken?: string;
  reqType?: string;
}

/** The provider's own words for a passcode that it does not take. */
const reasons = {
  wrong: 'Incorrect password. Please try again.',
  expired: 'Session not valid',
  'used up': 'exceed.pass.retry',
};

export const multiFactorOperations: Operations = {
  svUserMfaDeviceEmailPairing: plain.open<Pairing>(({ input, world }) => {
    const to = input.emailAddress || input.mobilePhone;
    // Takes +1 with ten digits, or an address with one @ and no blanks. Two empty fields fail here
    // too, before anything is sent.
    const reachable = /^(\+1\d{10}|[^@\s]+@[^@\s]+)$/.test(to);
    if (!reachable || !world.account(input.userId)) return { authenticationStatus: 'Failed' };
    return {
      authenticationStatus: 'Pending',
      sessionId: passcodes(world).send(to, passcodeMinutes),
    };
  }),

  svUserMfaFinalizePairingOTP: plain.open<Pairing & PasscodeCheck>(({ input, world }) => {
    const account = world.account(input.userId);
    const allowed =
      account?.awaitsDevice ||
      world.session(input.sessionToken)?.account.person === account?.person;
    // A caller who may not pair never gets as far as `check`, so the passcode loses neither a try
    // nor its single use.
    const result =
      account && allowed ? passcodes(world).check(input.sessionId, input.otp) : 'expired';
    if (!account || result !== 'right') {
      return {
        status: 'pairing with device or email failed.',
        pingerrorMsg: reasons[result === 'right' ? 'expired' : result],
      };
    }
    account.device = { emailAddress: input.emailAddress, mobilePhone: input.mobilePhone };
    account.awaitsDevice = false;
    // Left true, this would make `startPasscodeStep` ask for pairing again despite the new device.
    account.isDeviceCleared = false;
    return { status: 'pairing with device or email completed.' };
  }),

  svUserMfaAuthenticateOTP: plain.open<PasscodeCheck>(({ input, world }) => {
    const result = passcodes(world).check(input.sessionId, input.otp);
    if (result !== 'right') {
      return { errorMessage: 'Authorization is failed.', pingerrorMsg: reasons[result] };
    }
    const session = world.session(input.sessionToken);
    // Only this request type leaves a mark on the session; other checks just answer.
    if (session && input.reqType === 'C_DD_VERIFY') session.passcodeChecked = true;
    return { status: 'Authorization completed successfully.' };
  }),
};
