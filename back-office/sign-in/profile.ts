/*
 * Builds the profile that tells the portal who has signed in, for which client, and what they may
 * see. Staff get only the session part; client users and employees also get user, client and menu
 * data. The session's `clientId` decides which company is described, while the account decides
 * which other companies are on offer. Everything is read afresh from the world on each call and
 * nothing is changed, so a change to the account shows in the next profile.
 */
import { ONBOARDING_MENU_TEMPLATE } from '../../src/app/core/access/onboarding.ts';
import type { SignInProfile } from '../../src/app/core/session/sign-in-profile.ts';
import type { Account } from '../model.ts';
import type { Session, World } from '../world.ts';
import { samePerson, seesPayRates } from './accounts.ts';
import { menuAccessProfile } from './rights.ts';

/** The profile that a sign-in, a portal switch and a change of company answer with. */
export function signInProfile(world: World, session: Session): SignInProfile {
  const { account } = session;
  // An account without a temporary password has no end date: `resetPassword` is false, and
  // Infinity is never before now. An end of 0 counts as set and as past, so both flags are true;
  // hence the test against undefined and not for truth.
  const responseProfile = {
    activeSession: true,
    userType: account.userType,
    sessionToken: session.token,
    sessionTimeOutSeconds: account.idleSeconds,
    resetPassword: account.temporaryPasswordEnds !== undefined,
    expiredTempPassword: (account.temporaryPasswordEnds ?? Infinity) < world.now(),
    verifyAccount: !account.emailConfirmed,
  };
  // Staff leave before the client is looked up, since their accounts need not belong to one. With
  // no admin codes the length is 0, and spreading 0 adds no `svAdmin` member.
  if (account.userType === 'I') {
    return {
      responseProfile: {
        ...responseProfile,
        internalUserId: account.userId,
        ...(account.adminCodes.length && { svAdmin: account.adminCodes }),
      },
    };
  }

  const client = world.client(session.clientId);
  // Spreading undefined or false adds nothing, so optional members are missing from the reply
  // instead of being empty.
  return {
    responseProfile: { ...responseProfile, employeeId: account.employeeIds[client.clientId] },
    userProfile: {
      userId: account.userId,
      userType: account.userType,
      firstName: account.firstName,
      lastName: account.lastName,
      mfaUser: account.multiFactor,
      preferredLanguage: account.preferredLanguage,
      hasWidgetPreferences: account.widgetPreferences !== undefined,
      ...(account.widgetPreferences && { userWidgetPreferences: [account.widgetPreferences] }),
      ...(account.userType === 'C' ? clientUser(world, account) : employee(world, session)),
    },
    clientProfile: {
      clientId: client.clientId,
      clientDbaName: client.dbaName,
      clientLegalName: client.legalName,
      menuTemplate: client.inOnboarding ? ONBOARDING_MENU_TEMPLATE : 'STANDARD',
      peoType: client.type === 'PEO',
      asoType: client.type === 'ASO',
      processingLocationCode: 'MAIN',
      serviceRegionCode: 'WEST',
      clientShowPayRates: true,
      // Companies that only buy services run a plan of their own.
      showEmployer401kContribution: client.type === 'PEO',
      availableTAVendors: client.timeVendor
        ? [{ taVendorId: client.timeVendor.id, taVendorName: client.timeVendor.name }]
        : [],
      taTelvaroVendorId: client.timeVendor?.id ?? '',
      taTelvaroVendorUrlShortname: client.timeVendor?.shortName ?? '',
      // The same companies leave the training of their people to a partner.
      bridgeLmsSso: client.type === 'ASO',
    },
    availableClients: availableClients(world, account),
    menuAccessProfile: menuAccessProfile(world.rights, account, client),
    ...(account.userType === 'C' && { userSecurityProfile: securityProfile(account) }),
  };
}

function clientUser(world: World, account: Account) {
  // Undefined when the person has no employee account; `employeeProfile` is then left out below.
  const [ownEmployment] = samePerson(world, account, 'E');
  // Counted over all the person's client accounts, so the toggle shows from two clients on.
  const clients = availableClients(world, account);
  return {
    emailAddress: account.emailAddress,
    restrictedUser: account.rights === 'few',
    userShowPayRates: seesPayRates(account),
    adminApprover: account.rights === 'all',
    userToggleFlag: clients.length > 1,
    ...(ownEmployment && {
      employeeProfile: {
        eswUserId: ownEmployment.userId,
        employeeId: Object.values(ownEmployment.employeeIds)[0],
        employee1099: !!account.isContractor,
        availableClients: availableClients(world, ownEmployment),
      },
    }),
  };
}

function employee(world: World, { account, clientId }: Session) {
  // Both parts are compared because an employee number is unique only within a client: someone who
  // works at two joined companies has the same number at both. Without a match the status code is
  // undefined.
  const record = world.employees.find(
    (employee) =>
      employee.clientId === clientId && employee.employeeId === account.employeeIds[clientId],
  );
  return {
    personalEmailAddress: account.emailAddress,
    currentStatusCode: record?.employment.statusCode,
    finFitEnabled: false,
    availableCswUsers: samePerson(world, account, 'C').map(({ userId, clientIds: [clientId] }) => ({
      ...clientSummary(world, clientId, userId),
      cswUserId: userId,
    })),
  };
}

/** A client user reaches each client of the group under an account of its own. */
function availableClients(world: World, account: Account) {
  // An employee has one account for all their clients, so each entry repeats the same `userId`. A
  // client user changes account with the company, so there each entry carries the `userId` of that
  // client's own account, whose first client id is its only one in the sample data.
  if (account.userType === 'E') {
    return account.clientIds.map((clientId) => clientSummary(world, clientId, account.userId));
  }
  return samePerson(world, account, 'C').map(({ userId, clientIds: [clientId] }) =>
    clientSummary(world, clientId, userId),
  );
}

function clientSummary(world: World, clientId: string, userId: string) {
  return { clientId, clientDbaName: world.client(clientId).dbaName, userId };
}

/**
 * The capitals in the destructuring are the member names of the reply, which the shorthand below
 * takes over. Full rights give three rows with the item `ALL`; otherwise there is one row, for
 * departments, with `ADMIN`.
 */
function securityProfile({ clientIds: [Client], userId: User, rights }: Account) {
  const categories = rights === 'all' ? ['Division', 'Department', 'Worksite'] : ['Department'];
  return categories.map((Category) => ({
    Client,
    User,
    Category,
    Item: rights === 'all' ? 'ALL' : 'ADMIN',
    Access: 'granted',
  }));
}
