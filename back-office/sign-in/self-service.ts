/*
 * Lets people help themselves with passwords, user names, registration and the confirmation of
 * their e-mail address. The forgotten name or password and the registration work without a
 * session; the other calls act on the account of the session. Each operation makes its checks
 * first and throws a `Refusal` with a text for the user, so a refused call leaves the account as
 * it was. Confirming an address takes two calls, which share the session token as the passcode's
 * id.
 */
import type { Account } from '../model.ts';
import { envelope, plain, Refusal, shape, type Operations } from '../operation.ts';
import { checkNewPassword, newAccount, sendTemporaryPassword } from './accounts.ts';
import { passcodes } from './passcodes.ts';

/** `JSONIN` answered by members that lie in `JSONOUT` itself. */
const help = shape({
  read: async (request) => ((await request.json()) as { JSONIN: Record<string, unknown> }).JSONIN,
  reply: (result) => ({ JSONOUT: result }),
  information: (text) => ({ successMessage: text }),
  refuse: (texts) => ({ JSONOUT: { errorMessage: texts } }),
  write: (reply) => Response.json(reply),
});

/**
 * Both new passwords are sent, and the comparison is made here too.
 */
interface PasswordChange {
  oldPassword: string;
  newPassword1: string;
  newPassword2: string;
}

const changePassword = envelope<PasswordChange>(({ input, session: { account } }) => {
  if (input.oldPassword !== account.password) throw new Refusal('The old password is incorrect.');
  if (input.newPassword1 !== input.newPassword2) {
    throw new Refusal('The new password and the confirm password fields do not match.');
  }
  if (input.newPassword1 === account.password) {
    throw new Refusal('Please choose a password that you have not used before.');
  }
  // Its result is not used, so it can turn a password down only by throwing. It must stay ahead of
  // the assignment.
  checkNewPassword(input.newPassword1);
  account.password = input.newPassword1;
  // Without this the next profile would still ask for a new password. It has to be undefined,
  // since 0 would count as a temporary password that has expired.
  account.temporaryPasswordEnds = undefined;
  return { recordUpdateStatus: ['Your password has been changed.'] };
});

interface Registration {
  userId: string;
  last4ssn: string;
  /**
   * Month and day without the year, such as `02/14`.
   */
  dateOfBirth: string;
  emailAddress: string;
  employeeId: string;
  password1: string;
}

/**
 * Per session. The fourth request still sends a passcode but already reports the lock; the fifth
 * sends none.
 */
const allowedEmailPasscodes = 4;

export const selfServiceOperations: Operations = {
  changePassword,
  changeESWPassword: changePassword,

  forgotUsernameNoSession: help.open(({ input, world }) => {
    const address = input.emailAddress.trim().toLowerCase();
    const accounts = world.accounts.filter((account) => account.emailAddress === address);
    if (accounts.length) {
      // One person's accounts can share an address, so the message may name several, separated by
      // commas.
      const code = accounts.map((account) => account.userId).join(', ');
      world.send({ to: address, text: `Your user name: ${code}.`, code });
      return { successMessage: 'Your user name has been sent to your e-mail address.' };
    }
    // Reached only when no account has the address: an employee known by it is pointed to the
    // registration.
    if (world.employees.some((employee) => employee.personal.email === address)) {
      return {
        successMessage: 'You have no user name yet. Please register first.',
        showEswRegistrationOption: true,
      };
    }
    throw new Refusal('We could not find this e-mail address.');
  }),

  forgotPasswordNoSession: help.open(({ input, world }) => {
    const account = world.account(input.userId);
    // An unknown user name gives undefined here, which differs from any address, so it gets the
    // same answer as a wrong address. Past this check the account exists.
    if (account?.emailAddress !== input.emailAddress.trim().toLowerCase()) {
      throw new Refusal('The user name and the e-mail address do not belong together.');
    }
    sendTemporaryPassword(world, account);
    return { successMessage: 'A temporary password has been sent to your e-mail address.' };
  }),

  userEmailValidationGetToken: envelope(({ world, session }) => {
    const { account } = session;
    session.emailPasscodes = (session.emailPasscodes ?? 0) + 1;
    // Answered as a reply and not thrown, because the caller needs `lockedOut` beside the text.
    if (session.emailPasscodes > allowedEmailPasscodes) {
      return {
        success: false,
        errorMessage: ['You have asked for too many passcodes. Please try again later.'],
        lockedOut: true,
      };
    }
    // Under the session token a new passcode replaces the one before it and starts with no wrong
    // tries, so only the latest is accepted. It lasts 30 minutes.
    passcodes(world).send(account.emailAddress, 30, session.token);
    return {
      success: true,
      recordUpdateStatus: [`A passcode has been sent to ${account.emailAddress}.`],
      lockedOut: session.emailPasscodes === allowedEmailPasscodes,
    };
  }),

  userEmailValidationSubmitToken: envelope(({ input, world, session }) => {
    const result = passcodes(world).check(session.token, input.pin);
    if (result === 'right') {
      session.account.emailConfirmed = true;
      return { success: true, recordUpdateStatus: ['Your e-mail address has been confirmed.'] };
    }
    // Three wrong tries answer `wrong`; from the fourth on the answer is `used up`, even for the
    // right passcode, until a new one is sent.
    return {
      success: false,
      errorMessage: [
        {
          wrong: 'The passcode is incorrect.',
          expired: 'The passcode has expired. Please ask for a new one.',
          'used up': 'Too many attempts. Please ask for a new passcode.',
        }[result],
      ],
      lockedOutUpdater: result === 'used up',
    };
  }),

  employeeUserRegistrationService: plain.open<Registration>(({ input, world }) => {
    // Either the employee number or the last four digits will do, but the birthday must match as
    // well. The added slash makes it match whole: `02/1` does not find `02/14`. An empty field for
    // the digits matches no complete number.
    const employee = world.employees.find(
      ({ employeeId, personal }) =>
        (employeeId === input.employeeId.trim() || personal.ssn.endsWith(`-${input.last4ssn}`)) &&
        personal.birthDate.startsWith(`${input.dateOfBirth}/`),
    );
    if (!employee) throw new Refusal('We could not find an employee with these details.');
    const { employeeId, clientId, personal } = employee;
    // Employee numbers repeat between clients, so the comparison is made under this client's id.
    if (world.accounts.some((account) => account.employeeIds[clientId] === employeeId)) {
      throw new Refusal('You are registered already. Please use "Need help" to sign in.');
    }
    if (world.account(input.userId)) {
      throw new Refusal('This user name is taken. Please choose another one.');
    }
    checkNewPassword(input.password1);

    const { multiFactor } = world.client(clientId);
    // `awaitsDevice` lets the new user finish pairing without a session, which they cannot have
    // yet; pairing sets it back to false. The address is stored in lower case because the look-ups
    // above compare it so.
    const account: Account = {
      ...structuredClone(newAccount),
      userId: input.userId,
      person: input.userId,
      userType: 'E',
      firstName: personal.firstName,
      lastName: personal.lastName,
      emailAddress: input.emailAddress.trim().toLowerCase(),
      password: input.password1,
      multiFactor,
      awaitsDevice: multiFactor,
      clientIds: [clientId],
      employeeIds: { [clientId]: employeeId },
    };
    world.accounts.push(account);
    const successMessage = `Your user name ${account.userId} has been registered`;
    // The status is the one that `startPasscodeStep` gives an account without a device, so pairing
    // can follow at once.
    return {
      telvaroresponse: successMessage,
      responseBody: { JSONOUT: { successMessage, siteRedirect: false, siteRedirectUrl: '' } },
      mfauser: multiFactor,
      pingresponse: multiFactor ? { status: 'PENDING_ACTIVATION' } : '',
    };
  }),
};
