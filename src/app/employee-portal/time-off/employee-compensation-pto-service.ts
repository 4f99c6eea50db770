import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import type {
  TimeOffRegister,
  TimeOffTransaction,
} from '../../employees/time-off/client-employee-pto-service';
import type { RequestType, TimeOffRequest } from './request-rules';

interface TimeOffEstimate {
  ptoTypeDescription: string;
  /** "" without an estimate */
  availableHours: string;
  estimateNotAvailable: boolean;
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
