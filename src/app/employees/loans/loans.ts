/*
 * Lists an employee's loans in a grid and offers a form to add one. The reply is reshaped into a
 * record of loan lines and payment frequencies, which the list component gets along with the raw
 * reply, the columns and the form class. No function for deleting is handed over. The service also
 * supplies fixed choices: the names of the statuses, and the frequencies when the reply brings
 * none.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployeePayrollLoansService } from '../payroll-changes/payroll-services';
import { LoanForm, type Loan, type LoanRecord } from './loan-form';

interface LoansReply {
  employeeLoanItems?: Loan[];
  availablePaymentFrequencies?: {
    paymentFrequency: string;
    paymentFrequencyDescription: string;
  }[];
}

@Component({
  selector: 'app-employee-payroll-loans',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Loans"
      addText="Add Loan"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
    >
      <p class="small text-body-secondary">
        Payments are taken from pay until the payback amount is repaid.
      </p>
    </app-list-change>
  `,
})
export class Loans {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeePayrollLoansService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeePayrollLoanGetList<LoansReply>(employeeId, clientId),
  );
  /**
   * Stays undefined until there is a reply, so the list can tell a record not yet read from an
   * employee without loans, who has an empty array of lines.
   */
  protected readonly record = computed((): LoanRecord | undefined => {
    const reply = this.reply.data();
    const offered = reply?.availablePaymentFrequencies?.map((frequency) => ({
      id: frequency.paymentFrequency,
      name: frequency.paymentFrequencyDescription,
    }));
    // The length is tested, not just the presence: an empty list of frequencies also falls back to
    // the one from the service, and the form is not left without a choice.
    return (
      reply && {
        lines: reply.employeeLoanItems ?? [],
        frequencies: offered?.length
          ? offered
          : this.service.getEmployeePayrollLoanPaymentFrequencyList(),
      }
    );
  });

  protected readonly form = LoanForm;
  /**
   * Fetched once, as the component is created, and used by the status column below.
   */
  private readonly statuses = this.service.getEmployeePayrollLoanStatusList();
  protected readonly columns: GridColumn<Loan>[] = [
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
      // An active loan looks up id 1 and any other, also one without the flag, id 2. Both ids must
      // be in the list of statuses, or reading the name throws.
      value: ({ loanActive }) => this.statuses.find(({ id }) => id === (loanActive ? 1 : 2))!.name,
      caption: 'Status',
    },
  ];
}
