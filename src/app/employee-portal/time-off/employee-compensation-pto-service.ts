import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import type {
  TimeOffRegister,
  TimeOffTransaction,
} from '../../employees/time-off/client-employee-pto-service';
import type { TimeOffRequest } from './request-rules';

/** They come as texts or as numbers, of which 0 is no missing one. */
export type Hours = string | number;

interface TimeOffEstimate {
  ptoTypeDescription: string;
  /** "" without an estimate */
  availableHours: Hours;
  estimateNotAvailable: boolean;
}

/** A kind of time off that the employee may ask for, and its rules; "" for no rule. */
export const noType = {
  /** The codes go back as they came. */
  ptoType: null as string | null,
  ptoTypeDescription: '',
  absenceCode: null as string | null,
  absenceCodeReason: '',
  availableHours: '' as Hours,
  maxUseAvailable: '' as Hours,
  /** "N": no more than `maxUseAvailable`. "Y": more than `availableHours` after a question. */
  allowRequestArrears: '',
  minHours: '' as Hours,
  maxHours: '' as Hours,
  /** So many days from today the first day may lie; without a number, it may lie anywhere. */
  maxDaysPrior: '' as string | number,
  /** "U": no earlier than `retroDays` ago. "N": no earlier than `payPeriodStartDate`. */
  retroType: '',
  retroDays: '' as string | number,
  payPeriodStartDate: '',
};

export type RequestType = typeof noType;

/** "" only where there are none. */
export function hoursText(hours: Hours | null | undefined): string {
  return `${hours ?? ''}`;
}

export const noRequest = {
  absenceCode: '',
  leaveRequestId: '',
  leaveStartDate: '',
  leaveEndDate: '',
  leaveRequestTotalHours: '',
  leaveRequestStatus: '',
  leaveRequestApprover: '',
};

export type PlannedTimeOff = typeof noRequest;

/** The time off of the employee who is signed in. */
@Service()
export class EmployeeCompensationPTOService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  getCompensationPTOSummary() {
    return this.backOffice.envelope<{ employeePtoSummary: TimeOffRegister[] }>(
      'compensationPTOSummary',
      this.employee(),
    );
  }

  getCompensationPTOViewDetail() {
    return this.backOffice.envelope<{ employeePtoDetails: TimeOffTransaction[] }>(
      'compensationPTODetails',
      this.employee(),
    );
  }

  getRequestTimeOffData() {
    return this.backOffice.envelope<{ availablePtoTypeAbsenceCodes: RequestType[] }>(
      'clientEmployeeGetRequestTimeOff',
      this.employee(),
    );
  }

  getEstimateTimeOffData(ptoEffectiveDate: string) {
    return this.backOffice.envelope<{ availablePtoTypeAbsenceCodes: TimeOffEstimate[] }>(
      'clientEmployeeGetEstimateTimeOff',
      { ...this.employee(), ptoEffectiveDate },
    );
  }

  setRequestTimeOffData(request: TimeOffRequest) {
    return this.backOffice.envelope('clientEmployeeSetRequestTimeOff', {
      ...this.employee(),
      clientId: this.authService.getEmployeeClientId(),
      ...request,
    });
  }

  getRequestTimeOffPlannedData() {
    return this.backOffice.envelope<{ PlannedTimeOffStatus: PlannedTimeOff[] }>(
      'clientEmployeeGetRequestTimeOffPlanned',
      { clientId: this.authService.getClientID(), ...this.employee() },
    );
  }

  cancelRequestTimeOffPlannedData(leaveRequestId: string) {
    return this.backOffice.envelope('clientEmployeeCancelRequestTimeOffPlanned', {
      clientId: this.authService.getClientID(),
      ...this.employee(),
      leaveRequestId,
      leaveStatusChangeCode: 'C',
    });
  }

  private employee() {
    return { employeeId: this.authService.getEmployeeID() };
  }
}
