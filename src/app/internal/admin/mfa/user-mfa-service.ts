/*
 * Looks up and clears the multi-factor device of one user, held both at the provider and in the
 * back office. The two provider calls go by user name through one shared request, and their
 * replies are folded into either plain data or an object with an errorMessage. The two back office
 * calls go by external user ID and hand on the envelope as it comes. Neither deletion triggers the
 * other, so a caller who wants both copies gone has to call both.
 */
import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../../core/back-office/back-office';
import { filled, type Sparse } from '../../../core/back-office/filled';
import { defaultText } from '../../../core/messages/display-alert-message-service';

/** What the back office knows of a user's account. */
export interface UserAccountDetails {
  userId: string;
  userName: string;
  userAccountEmail: string;
  lastPasswordUpdateDate: string;
  lastPasswordUpdateTime: string;
  passwordIsExpired: boolean | string;
  temporaryPasswordIssued: boolean | string;
  verifyAccount: boolean | string;
  mfaEmailAddress: string;
  mfaMobileDevice: string;
  userMessage: string;
}

/** What the multi-factor provider knows of the user's device. */
const noDevice = { phoneNumber: '', email: '', enrollment: '' };
/**
 * Taken from the constant, so that a field added there is at once part of the type and of the
 * defaults used in `device`.
 */
export type ProviderDevice = typeof noDevice;

interface ProviderReply {
  responseBody: {
    /** "OK" in any case, else why not. */
    errorMsg: string;
    userDetails: { status: string; devicesDetails: ProviderDevice[] };
  };
}

export const noDeviceText = 'User does not have any MFA Device registered yet.';

/** A device is known twice: at the provider, and in the back office. */
@Service()
export class UserMFAService {
  private readonly backOffice = inject(BackOffice);

  getUserMFARadivedData(externalUserId: string) {
    return this.backOffice.envelope<{ userAccountDetails: UserAccountDetails[] }>(
      'adminTelvaroGetUserMfaDetails',
      { externalUserId },
    );
  }

  getUserMFAPingIdData(userName: string) {
    return this.askProvider('getUserMfaPingIdDetails', userName).pipe(map(device));
  }

  deletePingIdUserMFAPingIdData(userName: string) {
    // Success is an empty object, so callers tell the outcomes apart by errorMessage alone. A
    // reply without a message counts as refused here, unlike in `device`.
    return this.askProvider('restPingMfaDetails', userName).pipe(
      map(({ responseBody }) =>
        isOk(responseBody?.errorMsg) ? {} : refusal(responseBody?.errorMsg),
      ),
    );
  }

  deleteUserMFARadivedData(externalUserId: string) {
    return this.backOffice.envelope('adminTelvaroResetRadivedMFADetails', { externalUserId });
  }

  private askProvider(key: 'getUserMfaPingIdDetails' | 'restPingMfaDetails', userName: string) {
    return this.backOffice.plain<ProviderReply>(key, {
      userName,
      getSameDeviceUsers: false,
      clientData: '',
    });
  }
}

function device({
  responseBody,
}: Sparse<ProviderReply>): ProviderDevice | { errorMessage: string } {
  if (!responseBody) return refusal();
  const { errorMsg, userDetails } = responseBody;
  // Comes before the check of errorMsg, so a device still awaiting activation reads as no device,
  // even with "OK".
  if (userDetails?.status?.toUpperCase() === 'PENDING_ACTIVATION') return refusal(noDeviceText);
  if (errorMsg && !isOk(errorMsg)) return refusal(errorMsg);
  // Only the first device counts. An empty or missing list gives undefined here, which leaves
  // `noDevice` to supply the fields.
  return filled(userDetails?.devicesDetails?.[0], noDevice);
}

function isOk(text: string | null | undefined): boolean {
  return text?.toUpperCase() === 'OK';
}

function refusal(text?: string | null) {
  // With `||` an empty text falls back to the default as well, not just null or undefined.
  return { errorMessage: text || defaultText };
}
