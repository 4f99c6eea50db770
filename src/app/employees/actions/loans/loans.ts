/*
 * Lists the loans of an employee and opens LoanForm to add or change one. The reply passes through
 * withoutInformation before it becomes the record, which holds the loans and the frequencies that
 * the form offers. Where the reply offers no frequencies, the service's fixed list takes their
 * place, so that the form has something to choose from. The list defines no removal.
 */
import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { withoutInformation } from '../../../core/back-office/reply';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeOptions } from '../../../core/ui/select-box/options';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeePayrollLoansService } from './client-employee-payroll-loans-service';
import { LoanForm, type Loan } from './loan-form';

interface LoansReply {
  employeeLoanItems: Loan[];
  availablePaymentFrequencies: {
    paymentFrequency: string;
    paymentFrequencyDescription: string;
  }[];
}

@Component({
  selector: 'app-employee-payroll-loans',
  imports: [ListChange],
  template: `
    <app-list-change [list]="list" [employee]="clientEmployee()">
      <p class="small text-body-secondary">
        Payments are taken from pay until the payback amount is repaid or the stop date is reached.
      </p>
    </app-list-change>
  `,
})
export class Loans {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeePayrollLoansService);
  /**
   * Has to stand below service, because field initializers run in order and this one calls the
   * service at once.
   */
  private readonly statuses = this.service.getEmployeePayrollLoanStatusList();

  protected readonly list = defineList({
    title: 'Loans',
    // The first loan can be added also where "No loans on file." comes alone.
    read: (employeeId, clientId) =>
      this.service
        .getEmployeePayrollLoanGetList<LoansReply>(employeeId, clientId)
        .pipe(map(withoutInformation)),
    // Both lists may be missing from the reply in spite of their types: missing loans become an
    // empty list, and missing frequencies lead to the usual ones.
    record: ({ employeeLoanItems, availablePaymentFrequencies }) => {
      const offered = codeOptions(
        availablePaymentFrequencies,
        'paymentFrequency',
        'paymentFrequencyDescription',
      );
      // These options carry the numbers 1 and 2 where those of the reply carry its codes, which is
      // why LoanForm compares values as text.
      const usual = this.service.getEmployeePayrollLoanPaymentFrequencyList();
      return {
        lines: employeeLoanItems ?? [],
        frequencies: offered.length ? offered : codeOptions(usual, 'id', 'name'),
      };
    },
    columns: [
      { field: 'loanDate', caption: 'Date', format: 'date' },
      { field: 'loanReason', caption: 'Reason', wrap: true },
      { field: 'loanAmount', caption: 'Amount', format: 'currency' },
      { field: 'loanPaymentAmount', caption: 'Pay Amount', format: 'currency' },
      { field: 'loanStartDate', caption: 'Start Date', format: 'date' },
      { field: 'loanStopDate', caption: 'Stop Date', format: 'date' },
      { field: 'loanPaybackAmount', caption: 'Payback Amount', format: 'currency' },
      { field: 'loanRepaidAmount', caption: 'Repaid Amount', format: 'currency' },
      {
        field: 'loanActive',
        // An active loan looks up id 1 and reads ACTIVE; false and a missing flag both look up id
        // 2 and read INACTIVE. The assertion holds as long as the service lists both ids.
        value: ({ loanActive }) =>
          this.statuses.find(({ id }) => id === (loanActive ? 1 : 2))!.name,
        caption: 'Status',
      },
    ],
    addText: 'Add Loan',
    form: LoanForm,
  });
}
