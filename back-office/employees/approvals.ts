import { describe } from '../codes.ts';
import { approvalTypes } from '../lookups/codes.ts';
import type { Employee } from '../model.ts';
import type { Call } from '../operation.ts';
import { keep } from '../world.ts';

/** A change that somebody has to approve before it is made. */
export interface ApprovalRequest {
  approvalType: string;
  clientId: string;
  employeeId: string;
  requestedBy: string;
  requestedAt: string;
  /** As it was sent. */
  change: object;
  make: () => void;
}

export const approvalRequests = keep((): ApprovalRequest[] => []);

/** Makes a change, or lets it wait where the company approves changes of its type; answers which. */
export function makeOrRequest(
  { world, session, input }: Call<object>,
  { clientId, employeeId }: Employee,
  approvalType: 'PR' | 'PC' | 'ST' | 'TE',
  make: () => void,
): string {
  const name = describe(approvalTypes, approvalType).toLowerCase();
  if (!world.client(clientId).approvalTypes.includes(approvalType)) {
    make();
    return `The ${name} has been saved.`;
  }
  const requests = approvalRequests(world);
  // Who asks again means the later change.
  const former = requests.findIndex(
    (request) =>
      request.approvalType === approvalType &&
      request.clientId === clientId &&
      request.employeeId === employeeId,
  );
  requests.splice(former < 0 ? requests.length : former, 1, {
    approvalType,
    clientId,
    employeeId,
    requestedBy: session.account.userId,
    requestedAt: new Date(world.now()).toISOString(),
    change: input,
    make,
  });
  return `The ${name} waits for approval.`;
}
