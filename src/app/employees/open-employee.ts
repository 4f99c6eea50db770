import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import type { SelectedEmployee } from '../core/session/session-fields';
import { joined } from '../core/ui/text/texts';

/** Leads to an employee's page, from the search, a chart or a timesheet. */
@Service()
export class OpenEmployee {
  private readonly authService = inject(AuthService);
  private readonly router = inject(Router);

  /** `tab` is the route of one; without it the first that the user may see opens. */
  open(employee: SelectedEmployee, tab = ''): Promise<boolean> {
    this.show(employee);
    return this.goTo(employee, tab);
  }

  /** For who is known by the id alone, at the company shown: the page finds out the name. */
  openOfCompany(employeeId: string, tab = ''): Promise<boolean> {
    return this.goTo({ employeeId }, tab);
  }

  /** Joined companies may number their employees alike: the address names any but the one shown. */
  private goTo({ employeeId, clientId }: Partial<SelectedEmployee>, tab: string) {
    const isElsewhere = clientId && clientId !== this.authService.getClientID();
    return this.router.navigate([
      ...['/client/employees/employee', employeeId, 'details'],
      ...(isElsewhere ? [{ client: clientId }] : []),
      ...(tab ? [tab] : []),
    ]);
  }

  /** Whom the pages, the exports and the changes are about from now on. */
  show({ employeeId, clientId, firstName, lastName, titleDescription }: SelectedEmployee): void {
    const { authService } = this;
    authService.setEmployeeClientId(clientId);
    authService.setSelectedEmployeeDetailsObj({
      employeeId,
      clientId,
      firstName,
      lastName,
      titleDescription,
    });
    authService.setEmployeeNameandId(joined(' - ', joined(' ', firstName, lastName), employeeId));
  }
}
