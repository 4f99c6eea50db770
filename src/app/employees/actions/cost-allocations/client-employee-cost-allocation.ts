/*
 * Reads and writes an employee's cost allocations through one named call in each direction.
 */
import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployeeCostAllocation {
  readonly getEmployeeCostAllocationsData = getter('clientEmployeeGetCostAllocations');
  readonly setEmployeeCostAllocationsData = setter('clientEmployeeSetCostAllocations');
}
