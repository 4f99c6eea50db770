/*
 * Reads and writes an employee's allocations through two calls built from back-office operation
 * names.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeeAllocationsService {
  readonly getEmployeeAllocationsData = getter('clientEmployeeGetAllocations');
  readonly setEmployeeAllocationsData = setter('clientEmployeeSetAllocations');
}
