import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { ReceivedStep } from './request-details';

/** What the report of planned time off asks for. */
interface PtoRequestsQuestion {
  displayPending: boolean;
  displayApproved: boolean;
  displayCancelled: boolean;
  displayPaid: boolean;
  /** "" for any */
  timeOffStartDate: string;
  timeOffEndDate: string;
  /** An absence code, or "All" */
  leaveType: string;
}

export interface PtoRequest {
  approvalId: string;
  approvalType: string;
  approvalTypeDescription: string;
  approvalStatus: string;
  approvalAudit: ReceivedStep[];
  /** Its number */
  leaveRequest: string;
  leaveStartDate: string;
  leaveEndDate: string;
  leaveComments: string;
  leaveDates: { leaveDate: string; voucher: string; leaveHours: string }[];
  timeOffType: string;
  EmployeeId: string;
  EmployeeName: string;
  employeePositionDescription: string;
  pendingFlag: boolean;
  approvedFlag: boolean;
  cancelledFlag: boolean;
  paidFlag: boolean;
}

export const noPtoRequest: PtoRequest = {
  approvalId: '',
  approvalType: '',
  approvalTypeDescription: '',
  approvalStatus: '',
  approvalAudit: [],
  leaveRequest: '',
  leaveStartDate: '',
  leaveEndDate: '',
  leaveComments: '',
  leaveDates: [],
  timeOffType: '',
  EmployeeId: '',
  EmployeeName: '',
  employeePositionDescription: '',
  pendingFlag: false,
  approvedFlag: false,
  cancelledFlag: false,
  paidFlag: false,
};

export interface PtoRequests {
  plannedTimeOffRequests: PtoRequest[];
}

/** Requests for time off. They are approved like all others: see `TasksService`. */
@Service()
export class ClientReportsPtoRequestsService {
  private readonly backOffice = inject(BackOffice);

  /** HR asks for a client, and for all its employees with the id "". */
  getPtoRequestsRptData(
    question: PtoRequestsQuestion & { clientId: string | null; employeeId: string },
  ) {
    return this.backOffice.envelope<PtoRequests>('clientGetPtoRequestsRpt', question);
  }

  /** A supervisor asks for their own people. */
  getEmpSupPtoRequestsRptData(question: PtoRequestsQuestion & { ptoEmployeeId: string }) {
    return this.backOffice.envelope<PtoRequests>('clientGetEmpSupPtoRequestsRpt', question);
  }

  updateCancelledRequestData(request: {
    clientId: string | null;
    employeeId: string;
    leaveStatusChangeCode: 'C';
    leaveRequestId: string;
  }) {
    return this.backOffice.envelope('clientUpdatePtoRequest', request);
  }

  updateCancelledEmpSupRequestData(request: {
    leaveStatusChangeCode: 'C';
    leaveRequestId: string;
  }) {
    return this.backOffice.envelope('employeeUpdatePtoRequest', request);
  }
}
