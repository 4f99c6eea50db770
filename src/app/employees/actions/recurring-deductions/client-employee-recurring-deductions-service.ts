import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeeRecurringDeductionsService {
  readonly getEmployeeRecurringDeductions = getter('clientEmployeeGetPayrollRecurringDeductions');
  readonly setEmployeeRecurringDeductions = setter('clientEmployeeSetPayrollRecurringDeductions');
  readonly deleteEmployeeRecurringDeductions = setter(
    'clientEmployeeDeletePayrollRecurringDeductions',
  );
}
