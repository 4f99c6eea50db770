/*
 * Provides the calls that read, store and delete an employee's pay code overrides; storing and
 * deleting are both built as setters.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class PayCodeService {
  readonly getEmployeePaycodeOverrides = getter('clientEmployeeGetPayCodeOverrides');
  readonly setEmployeePaycodeOverrides = setter('clientEmployeeSetPayCodeOverrides');
  readonly deleteEmployeePaycodeOverrides = setter('clientEmployeeDeletePayCodeOverrides');
}
