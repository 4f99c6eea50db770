/*
 * Reads and writes the adjustments of an employee's time off register, each through its own named
 * call.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmpPtoRegAdjService {
  readonly getEmployeePtoRegisterAdjustments = getter('clientEmployeeGetPTORegisterAdjustments');
  readonly setEmployeePtoRegisterAdjustments = setter('clientEmployeeSetPTORegisterAdjustments');
}
