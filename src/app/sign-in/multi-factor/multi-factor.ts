import { inject, Service } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import type { PingResponse } from '../../core/session/sign-in-profile';
import { Dialog } from '../../core/ui/dialog/dialog';
import { pingStep } from './ping-step';

export type DeviceKind = 'Email' | 'Mobile Number';

/** Who proves an identity, and for what. */
export interface MultiFactorRequest {
  /** User name of the account to be entered, which need not be the one signed in. */
  userId: string;
  /** Session that the passcode vouches for; none while an account is being made. */
  sessionToken?: string | null;
  /** User type of the account; needed to pair a device. */
  userType?: string;
  /** The kind of device offered first, and what its field holds. */
  kind?: DeviceKind;
  deviceValue?: string;
  /** Lets the provider waive the passcode. */
  maySkip?: boolean;
  /** Whether the dialog has a ×. */
  closable?: boolean;
  /** Marks a check that guards something other than a sign-in. */
  reqType?: 'C_DD_VERIFY';
}

/**
 * - `done`: the identity is proven; go on.
 * - `newCode`: repeat the request that had the passcode sent, with all that it held.
 * - `left`: the user closed the dialog.
 * - `refused`: the provider wants none of the known steps; `errorMessage` of its answer may tell why.
 */
export type MultiFactorResult = 'done' | 'newCode' | 'left' | 'refused';

/**
 * Proves an identity with a one-time passcode. The caller says who, and what follows each result:
 *
 * ```ts
 * switch (await this.multiFactor.run(reply.pingresponse, { userId, sessionToken, userType })) {
 *   case 'done': return this.enter();
 *   case 'newCode': return this.sendAgain();
 *   …
 * ```
 */
@Service()
export class MultiFactor {
  private readonly dialog = inject(Dialog);

  /** Takes the step that the provider's answer asks for. */
  async run(
    ping: Sparse<PingResponse> | null | undefined,
    request: MultiFactorRequest,
  ): Promise<MultiFactorResult> {
    switch (pingStep(ping)) {
      case 'pair':
        return this.pairDevice(request);
      case 'skip':
        return request.maySkip ? 'done' : this.checkPasscode(ping!, request);
      case 'check':
        return this.checkPasscode(ping!, request);
      case 'refused':
        return 'refused';
    }
  }

  /** Registers an e-mail address or a mobile number, confirmed with a passcode sent there. */
  pairDevice(request: MultiFactorRequest): Promise<MultiFactorResult> {
    return this.open(request);
  }

  /** Checks the passcode that the provider has sent to the paired device. */
  checkPasscode(
    sent: Sparse<PingResponse>,
    request: MultiFactorRequest,
  ): Promise<MultiFactorResult> {
    return this.open(request, sent);
  }

  private async open(request: MultiFactorRequest, sent?: Sparse<PingResponse>) {
    const { MultiFactorDialog } = await import('./multi-factor-dialog');
    const { result } = this.dialog.open<MultiFactorResult>(MultiFactorDialog, {
      size: 'lg',
      escape: false,
      inputs: { request, sent },
    });
    return (await result) ?? 'left';
  }
}
