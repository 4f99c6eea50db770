/*
 * Connects the deposit list with the back office for one employee. The id from the route's input
 * becomes `employee`, and from that follow the name and a set of calls bound to this employee; the
 * list gets both, along with whether changes are allowed. The calls that change something pass on
 * the checksum of the record they were based on. `mayChangeDeposits` decides from the session and
 * the menu rights.
 */
import { Component, computed, inject, input } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { nameOf } from '../change-dialog/title';
import { ClientEmployeeService } from '../client-employee-service';
import { shownEmployee } from '../details/shown-employee';
import { DepositPasscode } from '../passcode/deposit-passcode';
import { ClientDepositService } from './client-deposit-service';
import { DepositList } from './deposit-list';
import type { DepositCalls } from './deposits';

/** For client users: the deposits of an employee. */
@Component({
  selector: 'app-employee-details-direct-deposit',
  imports: [DepositList],
  template: `
    <app-deposit-list [calls]="calls()" [canChange]="canChange" [employeeName]="name()" />
  `,
})
export class DirectDeposit {
  readonly employeeId = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly service = inject(ClientDepositService);
  private readonly employees = inject(ClientEmployeeService);
  private readonly passcode = inject(DepositPasscode);
  /**
   * Must stay below `employeeId` and above nothing that reads it at once: fields are initialised
   * in order.
   */
  private readonly employee = shownEmployee(this.employeeId);

  /**
   * Asked once, when the component is created, where `inject` is allowed. A later change of the
   * rights is not followed.
   */
  protected readonly canChange = mayChangeDeposits();

  protected readonly calls = computed((): DepositCalls => {
    const { service } = this;
    // Read outside the functions below, so another employee yields a new set of calls, while a
    // call from the old set still goes to the employee it was made for.
    const employee = this.employee();
    return {
      read: () => service.getDepositsData(employee.employeeId, employee.clientId),
      prove: (record) => this.passcode.prove(record, employee),
      save: (line, recordChecksum) =>
        service.setDepositsData({ ...employee, recordChecksum, depositLineItems: [line] }),
      // Names the line by its index alone, so index and checksum have to come from the same
      // reading.
      remove: (lineItemIndex, recordChecksum) =>
        service.deleteDepositsData({
          ...employee,
          recordChecksum,
          depositLineItems: [{ lineItemIndex }],
        }),
      setPaperless: (unEnrollDirectDeposit, recordChecksum) =>
        service.setEnrollDepositData({ ...employee, unEnrollDirectDeposit, recordChecksum }),
    };
  });

  /** Empty until the stored record is that of the employee shown. */
  protected readonly name = computed(() => {
    const chosen = this.authService.getSelectedEmployeeDetailsObj();
    const { employeeId, clientId } = this.employee();
    // Both ids must match; the same employee id at another client leaves the name empty.
    return chosen?.employeeId === employeeId && chosen.clientId === clientId
      ? nameOf(chosen) + this.employees.ownNumber(chosen)
      : '';
  });
}

/** Only users who get passcodes; at clients whom we co-employ, only those who may change pay. */
export function mayChangeDeposits(): boolean {
  // Needs an injection context. The order decides: staff are turned down first, then users without
  // passcodes unless the account is `demo`, and the menu right is asked for only at a `peo`
  // client.
  const authService = inject(AuthService);
  if (authService.isStaffActing()) return false;
  if (!authService.getClientMfaflag()) return settings.account === 'demo';
  return (
    !authService.getClientTypePeo() ||
    inject(MenuAccess).isAllowAccessSecondary('EMPLOYEEACTIONSPAYROLLHDR', 'PAYRATECHANGESUB')
  );
}
