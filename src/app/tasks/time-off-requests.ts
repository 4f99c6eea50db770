import { allFilled } from '../core/back-office/filled';
import { joined } from '../core/ui/text/texts';
import { typeName, type OpenedTask } from './approval-task';
import { noPtoRequest, type PtoRequests } from './client-reports-pto-requests-service';
import { messageOfAll, once, type Answer } from './paths';
import { auditSteps } from './request-details';

export type TimeOffRequest = ReturnType<typeof timeOffIn>['requests'][number];

export type TimeOffRow = ReturnType<typeof timeOffRows>[number];

/** HR's requests first. */
export function timeOffIn(answers: readonly Answer<PtoRequests>[]) {
  const all = answers.flatMap(({ path, body }) =>
    allFilled(body?.plannedTimeOffRequests, noPtoRequest).map((request, place) => ({
      ...request,
      // What nobody had to approve has no approval.
      key: request.approvalId || `${path} ${request.leaveRequest || place}`,
      isSupervisorTask: path === 'supervisor' ? ('YES' as const) : ('NO' as const),
    })),
  );
  return {
    requests: once(all, ({ approvalId }) => approvalId),
    message: messageOfAll(answers),
  };
}

/** The first day of a request with all that there is to say, then each further day. */
export function timeOffRows(requests: readonly TimeOffRequest[]) {
  return requests.flatMap((request) => {
    const { EmployeeId, EmployeeName, employeePositionDescription, timeOffType } = request;
    const { leaveStartDate, leaveEndDate, leaveComments, leaveDates } = request;
    const subject = { EmployeeId, EmployeeName, employeePositionDescription, timeOffType };
    const period = { leaveStartDate, leaveEndDate, leaveComments };
    // The search finds all days of a request by what only the first one shows.
    const searched = Object.values({ ...subject, ...period }).join('\n');
    return leaveDates.map(({ leaveDate, leaveHours, voucher }, index) => ({
      key: `${request.key} ${index}`,
      ...(!index && {
        request,
        ...subject,
        pendingFlag: yesOrNo(request.pendingFlag),
        approvedFlag: yesOrNo(request.approvedFlag),
        cancelledFlag: yesOrNo(request.cancelledFlag),
        paidFlag: yesOrNo(request.paidFlag),
        ...period,
        leaveDateVoucher: voucher,
      }),
      leaveDate,
      leaveDateHours: leaveHours,
      searched,
    }));
  });
}

/** Whose request it is, of what and for when: the rows of a list may have moved below the pointer. */
export function subjectOf(request: TimeOffRequest): string {
  const { EmployeeName, EmployeeId, timeOffType, leaveStartDate, leaveEndDate } = request;
  const person = EmployeeId ? `${EmployeeName} (${EmployeeId})`.trim() : EmployeeName;
  const days = joined(' – ', ...new Set([leaveStartDate, leaveEndDate]));
  return joined(', ', person, timeOffType, days);
}

/** For the dialog with its approval chain. */
export function openedTask(request: TimeOffRequest): OpenedTask {
  const { approvalId, approvalType, approvalTypeDescription, approvalStatus } = request;
  return {
    approvalsId: approvalId,
    approvalsType: approvalType,
    approvalTypeName: typeName(approvalTypeDescription),
    approvalStatus,
    isSupervisorTask: request.isSupervisorTask,
    leaveRequest: request.leaveRequest,
    approvalTypeData: [],
    auditInfo: auditSteps(request.approvalAudit),
  };
}

function yesOrNo(flag: unknown): string {
  return flag === true ? 'YES' : 'NO';
}
