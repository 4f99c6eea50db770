import type { Sparse } from '../back-office/filled';
import type { SignInProfile, UserType } from './sign-in-profile';

/** A profile that lets its user in; whatever else it tells may be missing. */
export type AcceptedProfile = Sparse<SignInProfile> & { responseProfile: { userType: UserType } };

/** Any other profile tells why it lets nobody in, or nothing. */
export function isAccepted(
  profile: Sparse<SignInProfile> | null | undefined,
): profile is AcceptedProfile {
  return !profile?.errorMessage && !!profile?.responseProfile?.userType;
}
