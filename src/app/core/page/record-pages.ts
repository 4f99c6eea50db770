import { ActivatedRouteSnapshot, BaseRouteReuseStrategy } from '@angular/router';

/**
 * The pages of another employee start afresh, so that nothing of the former one stays on them, and
 * unsaved work is asked about.
 */
export class RecordPages extends BaseRouteReuseStrategy {
  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot) {
    return (
      super.shouldReuseRoute(future, current) &&
      future.params['employeeId'] === current.params['employeeId']
    );
  }
}
