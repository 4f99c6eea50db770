import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { ofCompany } from '../core/session/memory';
import type { SelectedEmployee } from '../core/session/session-fields';
import { joined } from '../core/ui/text/texts';

/** Leads to an employee's page, from the search, a chart or a timesheet. */
@Service()
export class OpenEmployee {
  private readonly authService = inject(AuthService);
  private readonly router = inject(Router);
  /** Addresses name no company, and joined ones may number their employees alike. */
  private readonly clients = ofCompany<Readonly<Record<string, string | null>>>({});

  /** `tab` is the route of one; without it the first that the user may see opens. */
  open(employee: SelectedEmployee, tab = ''): Promise<boolean> {
    this.show(employee);
    return this.goTo(employee.employeeId, tab);
  }

  /** For who is known by the id alone, at the company shown: the page finds out the name. */
  openOfCompany(employeeId: string, tab = ''): Promise<boolean> {
    this.at(this.authService.getClientID(), employeeId);
    return this.goTo(employeeId, tab);
  }

  /**
   * For a page that was reached by its address, as by "back": finds out at which company its employee
   * was opened; else it is the company shown.
   */
  settleClient(employeeId: string): string {
    const chosen = this.authService.getSelectedEmployeeDetailsObj();
    const clientId =
      this.clients()[employeeId] ||
      (chosen?.employeeId === employeeId && chosen.clientId) ||
      this.authService.getClientID();
    this.at(clientId, employeeId);
    return clientId ?? '';
  }

  private goTo(employeeId: string, tab: string): Promise<boolean> {
    const page = ['/client/employees/employee', employeeId, 'details'];
    return this.router.navigate(tab ? [...page, tab] : page);
  }

  /** Whom the pages, the exports and the changes are about from now on. */
  show({ employeeId, clientId, firstName, lastName, titleDescription }: SelectedEmployee): void {
    const { authService } = this;
    this.at(clientId, employeeId);
    authService.setSelectedEmployeeDetailsObj({
      employeeId,
      clientId,
      firstName,
      lastName,
      titleDescription,
    });
    authService.setEmployeeNameandId(joined(' - ', joined(' ', firstName, lastName), employeeId));
  }

  private at(clientId: string | null, employeeId: string): void {
    this.authService.setEmployeeClientId(clientId);
    this.clients.update((clients) => ({ ...clients, [employeeId]: clientId }));
  }
}
