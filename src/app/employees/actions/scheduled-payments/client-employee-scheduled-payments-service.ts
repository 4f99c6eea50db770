import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeeScheduledPaymentsService {
  readonly getEmployeeScheduledPayments = getter('clientEmployeeGetScheduledPayments');
  readonly setEmployeeScheduledPayments = setter('clientEmployeeSetScheduledPayments');
  readonly deleteEmployeeScheduledPayments = setter('clientEmployeeDeleteScheduledPayments');
}
