/*
 * Decides which approval requests a caller sees and turns them into the rows, details and audit
 * trail that the pages show, without changing a request. The path, HR or supervisor, picks the
 * rule for seeing a request and for whose turn it is. The first step of a request is its
 * submission and must have been taken; the later ones are the decisions. `currentStep` tells where
 * the chain stands.
 */
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { approvalStatuses, approvalTypes } from '../lookups/codes.ts';
import { Refusal, type Call } from '../operation.ts';
import {
  approversIn,
  currentStep,
  isHrApprover,
  leads,
  managerRole,
  requestsOf,
  type ApprovalRequest,
  type Step,
} from './requests.ts';

/** HR decides for the client, a supervisor about the time off of their people. */
export type Path = 'HR' | 'supervisor';

/** The requests that the caller may look into. */
export function visibleRequests(
  { world, session: { account }, client }: Call<unknown>,
  path: Path,
): ApprovalRequest[] {
  // On the HR path the answer doesn't depend on the request: an approver gets the client's whole
  // list, others get nothing. Supervisors get requests of type "LR" by employees whom they lead.
  return requestsOf(world, client).filter((request) =>
    path === 'HR'
      ? isHrApprover(account, client.clientId)
      : request.type === 'LR' && leads(world, account, request.employee),
  );
}

export function requestOf(call: Call<unknown>, path: Path, approvalsId: string): ApprovalRequest {
  // Searching the visible requests alone gives a hidden request the same refusal as an unknown id.
  const requests = visibleRequests(call, path);
  const request = requests.find((request) => request.approvalsId === approvalsId);
  if (!request) throw new Refusal('We could not find this request.');
  return request;
}

/** Waits for a word of those who ask on this path. */
export function waitsFor(path: Path, request: ApprovalRequest): boolean {
  const step = currentStep(request);
  // Both comparisons must agree: the manager's step belongs to the supervisor path, any other role
  // to HR. A request without a current step waits for nobody.
  return !!step && (step.role === managerRole) === (path === 'supervisor');
}

export function taskRow(request: ApprovalRequest) {
  const { employee, steps, type, status } = request;
  const submitted = steps[0].taken!;
  // Finds at least the submission, so the assertion holds whenever the first step has been taken.
  const last = steps.findLast(({ taken }) => taken)!.taken!;
  // A pending row shows when the request was made, a finished one when the last step was taken.
  const { at } = status === 'Pending' ? submitted : last;
  return {
    approvalsId: request.approvalsId,
    approvalsType: type,
    approvalsTypeDescription: type === 'LR' ? 'Time Off' : describe(approvalTypes, type),
    approvalsEmployeeId: employee.employeeId,
    approvalsReference: fullName(employee),
    approvalsDate: dayText(new Date(at)),
    approvalsTime: timeText(at),
    approvalStatus: status,
    pendingApproverStep: currentStep(request)?.role ?? '',
    approvalCompletedBy: status === 'Pending' ? '' : last.by,
    ...(request.leave && { leaveRequest: request.leave.leaveRequest }),
  };
}

/** What a request is about, and its way through the chain. */
export function detailsOf(call: Call<unknown>, request: ApprovalRequest) {
  const { employee, details, steps, failedMessage } = request;
  const denied = steps.find(({ taken }) => taken?.action === 'DENIED')?.taken;
  // Comment and failure message are left out altogether when there are none, instead of being sent
  // empty.
  return {
    approvalChangeRequestDetails: [
      {
        approvalEmployeeId: employee.employeeId,
        approvalEmployeeName: fullName(employee),
        ...details,
        approvalRequestBy: steps[0].taken!.by,
        ...(denied && { approvalDeniedComment: denied.comment }),
        ...(failedMessage && { approvalFailedMessage: failedMessage }),
      },
    ],
    approvalChainAudit: auditOf(call, request),
  };
}

export function auditOf({ world }: Pick<Call, 'world'>, request: ApprovalRequest) {
  const current = currentStep(request);
  // While a step is current, the untaken ones stay in the trail, as "REVIEWING" or "WAITING". Once
  // there is no current step, those that nobody took are dropped.
  return request.steps
    .filter(({ taken }) => taken ?? current)
    .map((step: Step) => {
      const { taken, role } = step;
      // Names of possible approvers are looked up for open steps; a taken step names the one who
      // acted.
      return {
        stepAction: taken?.action ?? (step === current ? 'REVIEWING' : 'WAITING'),
        stepDate: taken ? dayText(new Date(taken.at)) : '',
        stepTime: taken ? timeText(taken.at) : '',
        stepRole: role,
        stepComment: taken?.comment ?? '',
        approverUserName: taken?.by ?? '',
        usersWaitingForRoleStep: taken
          ? []
          : approversIn(world, request, step).map(({ firstName, lastName }) => ({
              roleUserName: `${firstName} ${lastName}`,
            })),
      };
    });
}

export interface ReportFilters {
  requestType?: string;
  requestStatus?: string;
  requestStartDate?: string;
  requestEndDate?: string;
}

/** Requests of a period, by the day on which they were made. */
export function isReported(request: ApprovalRequest, filters: ReportFilters): boolean {
  const { requestType, requestStatus, requestStartDate, requestEndDate } = filters;
  // A missing or empty filter and "ALL" let every request pass.
  const isWanted = (wanted: string | undefined, code: string | undefined) =>
    !wanted || wanted === 'ALL' || wanted === code;
  // The filter sends a code while the request holds the description, so it is translated first. A
  // status without a code passes only if no status was asked for.
  const status = approvalStatuses.find(({ description }) => description === request.status)?.code;
  // Going through the day text cuts off the time. A request made at 3 PM on the end day therefore
  // still counts, and both ends of the period are included.
  const day = readDay(dayText(new Date(request.steps[0].taken!.at)));
  return (
    isWanted(requestType, request.type) &&
    isWanted(requestStatus, status) &&
    (!requestStartDate || day >= readDay(requestStartDate)) &&
    (!requestEndDate || day <= readDay(requestEndDate))
  );
}

function timeText(at: number): string {
  return new Date(at).toLocaleTimeString('en-US', { hour: '2-digit', minute: '2-digit' });
}
