import { computed, inject, InjectionToken } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import type { Caller } from './report';

/**
 * Given by a page around reports, where the user can change what they are about: a report that shows its
 * result reads it again each time.
 */
export const reportRenewals = new InjectionToken<Observable<unknown>>('Renewals of shown reports');

/**
 * Where the user opened the report: in the reports list, in an employee's details (their route says
 * `data: { pageSource: 'employeeReports' }`), or in payroll approval, which names its batch in the
 * query. Make it where the route can be injected: `private readonly entry = new ReportEntry();`
 */
export class ReportEntry {
  private readonly authService = inject(AuthService);
  private readonly route = inject(ActivatedRoute);
  private readonly parameters = this.route.pathFromRoot.map((route) =>
    toSignal(route.paramMap, { requireSync: true }),
  );

  readonly query = this.route.snapshot.queryParamMap;
  readonly isPayrollApproval = this.query.get('requestSource') === 'payrollApproval';
  readonly isForEmployee = this.route.snapshot.data['pageSource'] === 'employeeReports';
  readonly employeeId = computed(() =>
    this.parameters.reduce((id, parameters) => parameters().get('employeeId') ?? id, ''),
  );

  /** Read anew for every request, since the user may have gone on to another employee. */
  caller(): Caller {
    if (!this.isForEmployee) return {};
    const clientId = this.authService.getEmployeeClientId();
    return { employee: { clientId, employeeId: this.employeeId() } };
  }
}
