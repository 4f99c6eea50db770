import { ActivatedRouteSnapshot, BaseRouteReuseStrategy } from '@angular/router';

/** The parameters that name what a page is about: an employee with their company, or a timesheet */
const records = ['employeeId', 'client', 'batchId', 'rosterId'];

/**
 * The pages of another record start afresh, so that nothing of the former one stays on them, and unsaved
 * work is asked about.
 */
export class RecordPages extends BaseRouteReuseStrategy {
  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot) {
    return (
      super.shouldReuseRoute(future, current) &&
      records.every((name) => future.params[name] === current.params[name])
    );
  }
}
