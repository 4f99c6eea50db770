import type { Sparse } from '../../core/back-office/filled';
import type { PingResponse } from '../../core/session/sign-in-profile';

type PingStep = 'pair' | 'check' | 'skip' | 'refused';

/** What the multi-factor provider wants next: a device paired, its passcode checked, or nothing. */
export function pingStep(ping: Sparse<PingResponse> | null | undefined): PingStep {
  const { status, responseInfo, errorMessage } = ping ?? {};
  if (errorMessage) return 'refused';
  if (status === 'User Registration successful with ping and ready to pair device or email') {
    return 'pair';
  }
  const info = responseInfo?.toUpperCase();
  switch (status?.toUpperCase()) {
    case 'PENDING_ACTIVATION':
      return info === 'NO DEVICES PAIRED.' ? 'pair' : 'refused';
    case 'ACTIVE':
      return info === 'SKP_MF_PRCSS' ? 'skip' : 'check';
    default:
      return 'refused';
  }
}

/** The form in which the multi-factor provider takes a phone number. */
export function getPingFormattedPhoneNumber(phone: string): string {
  return phone ? `+1${phone.replace(/[-() ]/g, '')}` : '';
}
