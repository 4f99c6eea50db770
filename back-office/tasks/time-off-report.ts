import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { amountText } from '../ledger/money.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { envelope, Refusal, type Call, type Operations } from '../operation.ts';
import { auditOf, taskRow, visibleRequests, type Path } from './lists.ts';
import { cancel, type ApprovalRequest, type Leave } from './requests.ts';

interface Question {
  displayPending: boolean;
  displayApproved: boolean;
  displayCancelled: boolean;
  displayPaid: boolean;
  timeOffStartDate: string;
  timeOffEndDate: string;
  /** An absence code; "" or "All" for any */
  leaveType: string;
}

interface Cancellation {
  leaveStatusChangeCode: string;
  leaveRequestId: string;
}

type LeaveRequest = ApprovalRequest & { leave: Leave };

export const timeOffReportOperations: Operations = {
  clientGetPtoRequestsRpt: clientEnvelope<Question & { employeeId: string }>((call) =>
    report(call, 'HR', call.input.employeeId),
  ),
  clientGetEmpSupPtoRequestsRpt: envelope<Question & { ptoEmployeeId: string }>((call) =>
    report(call, 'supervisor', call.input.ptoEmployeeId),
  ),
  clientUpdatePtoRequest: clientEnvelope<Cancellation>((call) => cancelLeave(call, 'HR')),
  employeeUpdatePtoRequest: envelope<Cancellation>((call) => cancelLeave(call, 'supervisor')),
};

function report(call: Call<Question>, path: Path, employeeId: string) {
  const { input } = call;
  const found = leaveRequests(call, path).filter((request) => {
    const { pendingFlag, approvedFlag, cancelledFlag, paidFlag } = flagsOf(request);
    const { days, absenceCode } = request.leave;
    return (
      ((input.displayPending && pendingFlag) ||
        (input.displayApproved && approvedFlag) ||
        (input.displayCancelled && cancelledFlag) ||
        (input.displayPaid && paidFlag)) &&
      ['', 'All', absenceCode].includes(input.leaveType) &&
      (!employeeId || request.employee.employeeId === employeeId) &&
      (!input.timeOffStartDate ||
        days.some(
          ({ day }) =>
            readDay(day) >= readDay(input.timeOffStartDate) &&
            readDay(day) <= readDay(input.timeOffEndDate),
        ))
    );
  });
  return { plannedTimeOffRequests: found.map((request) => reportRow(call, request)) };
}

function reportRow(call: Call<unknown>, request: LeaveRequest) {
  const { employee, leave, steps } = request;
  const row = taskRow(request);
  const client = call.world.client(employee.clientId);
  const { leaveStartDate, leaveEndDate } = request.details;
  return {
    approvalId: request.approvalsId,
    approvalType: request.type,
    approvalTypeDescription: row.approvalsTypeDescription,
    approvalStatus: request.status,
    approvalStatusDate: row.approvalsDate,
    approvalStatusTime: row.approvalsTime,
    approvalCompanyName: client.dbaName,
    approvalRequestBy: steps[0].taken!.by,
    approvalCompletedBy: row.approvalCompletedBy,
    approvalAudit: auditOf(call, request),
    leaveRequest: leave.leaveRequest,
    leaveStartDate,
    leaveEndDate,
    leaveComments: leave.comments,
    leaveDates: leave.days.map(({ day, hours, voucher }) => ({
      leaveDate: day,
      voucher,
      leaveHours: amountText(hours),
    })),
    timeOffType: describe(absenceTypes, leave.absenceCode),
    timeOffCode: leave.absenceCode,
    EmployeeId: employee.employeeId,
    EmployeeName: fullName(employee),
    employeePositionDescription: describe(client.jobs, employee.employment.jobCode),
    ...flagsOf(request),
  };
}

function cancelLeave(call: Call<Cancellation>, path: Path) {
  const { leaveStatusChangeCode, leaveRequestId } = call.input;
  const request = leaveRequests(call, path).find(
    ({ leave }) => leave.leaveRequest === leaveRequestId,
  );
  if (!request || leaveStatusChangeCode !== 'C') {
    throw new Refusal('We could not find this leave request.');
  }
  const { pendingFlag, approvedFlag, paidFlag } = flagsOf(request);
  if (paidFlag || !(pendingFlag || approvedFlag)) {
    throw new Refusal('This leave request can no longer be cancelled.');
  }
  cancel(call, request);
  return { recordUpdateStatus: [`Leave request ${leaveRequestId} has been cancelled.`] };
}

function leaveRequests(call: Call<unknown>, path: Path): LeaveRequest[] {
  return visibleRequests(call, path).filter((request): request is LeaveRequest => !!request.leave);
}

function flagsOf({ status, leave }: LeaveRequest) {
  return {
    pendingFlag: status === 'Pending',
    approvedFlag: status === 'Approved',
    cancelledFlag: status === 'Cancelled',
    paidFlag: leave.days.every(({ voucher }) => voucher),
  };
}
