import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { readDay } from '../dates.ts';
import { fullName } from '../employees/find.ts';
import { amountText } from '../ledger/money.ts';
import { absenceTypes } from '../lookups/codes.ts';
import { envelope, type Call, type Operations } from '../operation.ts';
import { auditOf, taskRow, visibleRequests, type Path } from './lists.ts';
import { cancelLeave, isLeave, type Cancellation, type LeaveRequest } from './requests.ts';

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

export const timeOffReportOperations: Operations = {
  clientGetPtoRequestsRpt: clientEnvelope<Question & { employeeId: string }>((call) =>
    report(call, 'HR', call.input.employeeId),
  ),
  clientGetEmpSupPtoRequestsRpt: envelope<Question & { ptoEmployeeId: string }>((call) =>
    report(call, 'supervisor', call.input.ptoEmployeeId),
  ),
  clientUpdatePtoRequest: clientEnvelope<Cancellation>((call) => cancel(call, 'HR')),
  employeeUpdatePtoRequest: envelope<Cancellation>((call) => cancel(call, 'supervisor')),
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

function cancel(call: Call<Cancellation>, path: Path) {
  return cancelLeave(call, leaveRequests(call, path), (request) => {
    const { pendingFlag, approvedFlag } = flagsOf(request);
    return (pendingFlag || approvedFlag) && !request.leave.days.some(({ voucher }) => voucher);
  });
}

function leaveRequests(call: Call<unknown>, path: Path): LeaveRequest[] {
  return visibleRequests(call, path).filter(isLeave);
}

function flagsOf({ status, leave }: LeaveRequest) {
  return {
    pendingFlag: status === 'Pending',
    approvedFlag: status === 'Approved',
    cancelledFlag: status === 'Cancelled',
    paidFlag: leave.days.every(({ voucher }) => voucher),
  };
}
