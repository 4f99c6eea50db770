import { isReportLink } from '../../core/access/report-links';
import type { AcceptedProfile } from '../../core/session/accepted-profile';
import type { UserType } from '../../core/session/sign-in-profile';

/** What the user has already done in this sign-in. */
export interface Passed {
  emailValidated?: boolean;
  clientChosen?: boolean;
  identityProven?: boolean;
}

export type Step =
  | 'validateEmail'
  | 'requestPassword'
  | 'changePassword'
  | 'chooseClient'
  | 'proveIdentity'
  | 'enter';

/** What stands between a sign-in reply and the portal: one thing at a time, in this order. */
export function nextStep(profile: AcceptedProfile, passed: Passed): Step {
  const { userType, verifyAccount, resetPassword, expiredTempPassword } = profile.responseProfile;
  if (userType === 'I') return 'enter';
  if (verifyAccount && !passed.emailValidated) return 'validateEmail';
  if (resetPassword) return expiredTempPassword ? 'requestPassword' : 'changePassword';
  const clients = profile.availableClients?.length ?? 0;
  if (userType === 'E' && clients > 1 && !passed.clientChosen) return 'chooseClient';
  if (profile.userProfile?.mfaUser && !passed.identityProven) return 'proveIdentity';
  return 'enter';
}

type Arrival = 'deepLink' | 'employeePortal' | 'agreement' | 'startPage';

/** Where a user goes whose session is stored. */
export function arrival(
  { responseProfile: { userType, deepLink, mobileRequest } }: AcceptedProfile,
  due: { deepLink: boolean; agreement: boolean },
): Arrival {
  if (due.deepLink && deepLink) return 'deepLink';
  // The phone app is the employees' app.
  if (mobileRequest && userType === 'C') return 'employeePortal';
  if (due.agreement && userType !== 'I') return 'agreement';
  return 'startPage';
}

/** The user's own portal, or the address in it that was asked for before the sign-in. */
export function startRoute(userType: UserType, inOnboarding: boolean, askedFor: string): string {
  if (userType === 'I') return 'Iemployee';
  if (inOnboarding) return 'onboarding';
  const portal = userType === 'C' ? 'client' : 'employee';
  const isFollowed = askedFor.includes(`/${portal}/`) || isReportLink(askedFor);
  return isFollowed ? askedFor : `${portal}/dashboard`;
}
