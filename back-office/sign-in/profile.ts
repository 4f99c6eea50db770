import type { Session, World } from '../world.ts';
import { menuAccessProfile } from './rights.ts';

/** Marks a client that has not finished onboarding. */
const onboardingTemplate = 'GSW';

/** The profile that a sign-in, a portal switch and a change of company answer with. */
export function signInProfile(world: World, session: Session) {
  const { account } = session;
  const responseProfile = {
    activeSession: true,
    sessionToken: session.token,
    sessionTimeOutSeconds: 1800,
    userType: account.userType,
  };
  if (account.userType === 'I') {
    return { responseProfile: { ...responseProfile, internalUserId: account.userId } };
  }
  const client = world.client(session.clientId);
  return {
    responseProfile: { ...responseProfile, employeeId: account.employeeIds[client.clientId] },
    userProfile: {
      userId: account.userId,
      userType: account.userType,
      firstName: account.firstName,
      lastName: account.lastName,
      emailAddress: account.emailAddress,
      personalEmailAddress: account.emailAddress,
      preferredLanguage: account.preferredLanguage,
    },
    clientProfile: {
      clientId: client.clientId,
      clientDbaName: client.dbaName,
      clientLegalName: client.legalName,
      menuTemplate: client.inOnboarding ? onboardingTemplate : 'STANDARD',
      peoType: client.type === 'PEO',
      asoType: client.type === 'ASO',
    },
    availableClients: account.clientIds.map((clientId) => ({
      clientId,
      clientDbaName: world.client(clientId).dbaName,
    })),
    menuAccessProfile: menuAccessProfile(account),
  };
}
