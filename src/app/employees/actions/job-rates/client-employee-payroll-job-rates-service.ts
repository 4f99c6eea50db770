/*
 * Binds the calls that read, store and delete an employee's job rates to their back office names.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeePayrollJobRatesService {
  readonly getEmployeeJobRates = getter('clientEmployeeGetJobRates');
  readonly setEmployeeJobRates = setter('clientEmployeeSetJobRates');
  readonly deleteEmployeeJobRates = setter('clientEmployeeDeleteJobRates');
}
