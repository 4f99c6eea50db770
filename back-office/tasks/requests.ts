import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { asPlanned } from '../employees/change-log.ts';
import { amountText, sum } from '../ledger/money.ts';
import { absenceTypes, approvalTypes } from '../lookups/codes.ts';
import type { Account, Client, Employee } from '../model.ts';
import { Refusal, type Call } from '../operation.ts';
import { actorIn, samePerson } from '../sign-in/accounts.ts';
import { keepEach, type Session, type World } from '../world.ts';
import { sampleRequests } from './sample-requests.ts';

/** Something that is done once everybody in its chain has approved it. */
export interface ApprovalRequest {
  approvalsId: string;
  /** A code of `approvalTypes` */
  type: string;
  employee: Employee;
  /** What its approvers are told of it. */
  details: Record<string, string>;
  /** The first is the submission. */
  steps: Step[];
  status: 'Pending' | 'Approved' | 'Denied' | 'Cancelled' | 'Failed';
  failedMessage?: string;
  /** Does what was asked for. */
  make: () => void;
  leave?: Leave;
}

export interface Step {
  /** Who has to act */
  role: string;
  /** What they did, if anything */
  taken?: Signature & {
    action: 'SUBMITTED' | 'APPROVED' | 'DENIED' | 'CANCELLED';
    at: number;
    comment?: string;
  };
}

export interface Signature {
  /** In whose name … */
  userId: string;
  /** … and who did it. */
  by: string;
}

/** Time off, day by day */
export interface Leave {
  leaveRequest: string;
  absenceCode: string;
  days: { day: string; hours: number; voucher: string }[];
  comments: string;
}

export type LeaveRequest = ApprovalRequest & { leave: Leave };

export interface Cancellation {
  leaveStatusChangeCode: string;
  leaveRequestId: string;
}

export const managerRole = 'MANAGER PTO Approver';
const administratorRole = 'Administrator';
const chains: Record<string, string[]> = {
  PR: ['Pay Rate Approver', administratorRole],
  PC: ['Position Approver', administratorRole],
  ST: ['Status Approver', administratorRole],
  TE: ['Termination Approver', administratorRole],
  LR: [managerRole, 'HR PTO Approver'],
};

/** In the order in which they were made. */
export const requestsOf = keepEach((world, client: Client) => sampleRequests(world, client));

export type Subject = Pick<ApprovalRequest, 'type' | 'employee' | 'details' | 'make' | 'leave'>;

/** Days off change nothing when they are approved: they count once they are paid. */
export function timeOffSubject(
  employee: Employee,
  absenceCode: string,
  days: Leave['days'],
  comments = '',
): Subject {
  const details = {
    timeOffType: describe(absenceTypes, absenceCode),
    leaveStartDate: days[0].day,
    leaveEndDate: days.at(-1)!.day,
    leaveHours: amountText(sum(days, ({ hours }) => hours)),
    ...(comments && { leaveComments: comments }),
  };
  const leave = { leaveRequest: '', absenceCode, days, comments };
  return { type: 'LR', employee, details, leave, make: () => undefined };
}

/** The next request of a list, just submitted. */
export function newRequest(
  subject: Subject,
  signature: Signature,
  at: number,
  number: number,
): ApprovalRequest {
  const { leave } = subject;
  return {
    ...subject,
    leave: leave && { ...leave, leaveRequest: String(7000 + number) },
    approvalsId: `${subject.employee.clientId}${String(number).padStart(4, '0')}`,
    steps: [
      { role: '', taken: { action: 'SUBMITTED', ...signature, at } },
      ...chains[subject.type].map((role) => ({ role })),
    ],
    status: 'Pending',
  };
}

/** Makes a change, or lets it wait where the company approves changes of its type; answers which. */
export function makeOrRequest(
  { world, session }: Call<object>,
  employee: Employee,
  type: 'PR' | 'PC' | 'ST' | 'TE',
  details: Record<string, string>,
  make: () => void,
): string {
  const name = nameOf(type);
  const client = world.client(employee.clientId);
  if (!client.approvalTypes.includes(type)) {
    make();
    return `The ${name} has been saved.`;
  }
  const requests = requestsOf(world, client);
  let replaced = '';
  // Who asks again means the later change.
  for (const former of requests) {
    if (former.type === type && former.employee === employee && former.status === 'Pending') {
      take(former, 'CANCELLED', signatureIn(session), world.now(), 'Asked for anew');
      former.status = 'Cancelled';
      replaced = ' It replaces an earlier request, which has been cancelled.';
    }
  }
  const subject = { type, employee, details, make };
  requests.push(newRequest(subject, signatureIn(session), world.now(), requests.length + 1));
  return `The ${name} waits for approval.${replaced}`;
}

/** Approves or denies a request; the last approval makes the change. Answers what became of it. */
export function decide(
  { world, session }: Pick<Call, 'world' | 'session'>,
  request: ApprovalRequest,
  denyComment?: string,
): string {
  const signature = signatureIn(session);
  const name = nameOf(request.type);
  if (request.status !== 'Pending') {
    throw new Refusal(`This ${name} is no longer pending: ${request.status.toLowerCase()}.`);
  }
  if (denyComment !== undefined) {
    if (!denyComment) throw new Refusal('Please tell why you deny the request.');
    take(request, 'DENIED', signature, world.now(), denyComment);
    request.status = 'Denied';
    return `The ${name} has been denied.`;
  }
  // Whoever has a later word too gives it at once.
  do take(request, 'APPROVED', signature, world.now());
  while (currentStep(request) && mayDecide(world, session.account, request));
  const next = currentStep(request);
  if (next) return `Your approval has been saved. Next in the chain: ${next.role}.`;
  try {
    checkEmployed(world, request);
    request.make();
    request.status = 'Approved';
    return `The ${name} has been approved.`;
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    request.status = 'Failed';
    request.failedMessage = error.texts.join(' ');
    throw new Refusal(`The ${name} could not be made: ${request.failedMessage}`);
  }
}

/** Days off end with the employment, also when that is still to come. */
export function checkEmployed(world: World, { employee, leave }: Subject): void {
  const day = leave ? readDay(leave.days.at(-1)!.day) : world.today;
  const { statusCode, statusDate } = asPlanned(world, employee, day).employment;
  if (statusCode !== 'TM') return;
  if (!leave) throw new Refusal('The employee has left the company.');
  if (readDay(statusDate) < day) throw new Refusal(`The employment ends on ${statusDate}.`);
}

/** Cancels one of these requests, as a call asks. */
export function cancelLeave(
  { world, session, input }: Call<Cancellation>,
  requests: readonly LeaveRequest[],
  mayCancel: (request: LeaveRequest) => boolean,
) {
  const { leaveStatusChangeCode, leaveRequestId } = input;
  const request = requests.find(({ leave }) => leave.leaveRequest === leaveRequestId);
  if (!request || leaveStatusChangeCode !== 'C') {
    throw new Refusal('We could not find this leave request.');
  }
  if (!mayCancel(request)) throw new Refusal('This leave request can no longer be cancelled.');
  take(request, 'CANCELLED', signatureIn(session), world.now());
  request.status = 'Cancelled';
  return { recordUpdateStatus: [`Leave request ${leaveRequestId} has been cancelled.`] };
}

/** What a step does; after the last one it stands at the end. */
export function take(
  request: ApprovalRequest,
  action: NonNullable<Step['taken']>['action'],
  signature: Signature,
  at: number,
  comment?: string,
): void {
  const taken = { action, ...signature, at, comment };
  const step = request.steps.find((step) => !step.taken);
  if (step) step.taken = taken;
  else request.steps.push({ role: request.steps.at(-1)!.role, taken });
}

export function signatureIn(session: Pick<Session, 'account' | 'staff'>): Signature {
  return { userId: session.account.userId, by: actorIn(session) };
}

/** Whose word a pending request waits for. */
export function currentStep({ steps, status }: ApprovalRequest): Step | undefined {
  return status === 'Pending' ? steps.find(({ taken }) => !taken) : undefined;
}

/** Administrators decide in place of everybody else. */
export function mayDecide(world: World, account: Account, request: ApprovalRequest): boolean {
  return (
    isHrApprover(account, request.employee.clientId) ||
    (currentStep(request)?.role === managerRole && leads(world, account, request.employee))
  );
}

export function isHrApprover({ userType, rights, clientIds }: Account, clientId: string): boolean {
  return userType === 'C' && rights === 'all' && clientIds.includes(clientId);
}

/** A client user may be an employee too. */
export function leads(world: World, account: Account, { clientId, employment }: Employee): boolean {
  return (
    !!employment.supervisorId &&
    samePerson(world, account, 'E').some(
      ({ employeeIds }) => employeeIds[clientId] === employment.supervisorId,
    )
  );
}

/** The accounts that may act in a step. */
export function approversIn(
  world: World,
  { employee }: ApprovalRequest,
  { role }: Step,
): Account[] {
  return world.accounts.filter((account) =>
    role === managerRole
      ? account.userType === 'E' && leads(world, account, employee)
      : isHrApprover(account, employee.clientId),
  );
}

export function isLeave(request: ApprovalRequest): request is LeaveRequest {
  return !!request.leave;
}

function nameOf(type: string): string {
  return describe(approvalTypes, type).toLowerCase();
}
