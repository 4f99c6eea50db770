import { Component, inject, input } from '@angular/core';
import { plainMoney, readMoney } from '../../../core/money/money';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployee401kLoansService } from './client-employee-401k-loans-service';
import { FieldHelp, type FieldMeaning } from './field-help';
import { loanUpdate, PlanLoanForm, type PlanLoan } from './plan-loan-form';

interface PlanLoansReply {
  clientSponsoredRetirementPlan: { clientPlan: string }[];
  employeeRetirementLoans: PlanLoan[];
}

@Component({
  selector: 'app-employee-payroll-401k-loans',
  imports: [FieldHelp, ListChange],
  template: `
    <app-list-change #change [list]="list" [employee]="clientEmployee()">
      <app-field-help dialogMark heading="401k Loans Details" [fields]="help" />
      <p class="small text-body-secondary">
        Payments are taken from pay until the balance is repaid. Stop a loan that is satisfied;
        delete one that was entered by mistake.
      </p>
      <ng-template #more let-loan let-name="name">
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="'Stop ' + name"
          [disabled]="change.isBusy() || isRepaid(loan)"
          (click)="change.ask(stopping, end(loan, 'stop'))"
        >
          Stop
        </button>
        <button
          type="button"
          class="btn btn-sm btn-outline-danger"
          [attr.aria-label]="'Delete ' + name"
          [disabled]="change.isBusy()"
          (click)="change.ask(deleting, end(loan, 'delete'))"
        >
          Delete
        </button>
      </ng-template>
    </app-list-change>
  `,
})
export class PlanLoans {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployee401kLoansService);

  protected readonly help = help;
  protected readonly list = defineList({
    title: '401k Loans',
    read: this.service.getEmployee401kLoansGetData<PlanLoansReply>,
    record: ({ employeeRetirementLoans, clientSponsoredRetirementPlan }) => ({
      lines: (employeeRetirementLoans ?? []).map(withPlainAmounts).sort(largestFirst),
      clientPlan: clientSponsoredRetirementPlan?.[0]?.clientPlan,
    }),
    columns: [
      { field: 'loanNumber', caption: 'Loan\nNumber' },
      { field: 'loanDate', caption: 'Loan\nDate', format: 'date' },
      { field: 'originalLoanAmount', caption: 'Original\nLoan Amount', format: 'currency' },
      { field: 'loanPaymentAmount', caption: 'Payment\nAmount', format: 'currency' },
      { field: 'loanStartDate', caption: 'Deduction\nStart Date', format: 'date' },
      { field: 'loanPaybackAmount', caption: 'Payback\nAmount', format: 'currency' },
      { field: 'loanRepaidAmount', caption: 'Repaid\nAmount', format: 'currency' },
      { field: 'loanBalanceDueAmount', caption: 'Balance\nDue', format: 'currency' },
      { field: 'tpaLoanIdentifier', caption: 'TPA Loan\nIdentifier' },
    ],
    rowClass: (loan) => (isRepaid(loan) ? 'text-body-secondary' : ''),
    addText: ({ clientPlan }) => (clientPlan ? 'Add 401(k) Loan' : ''),
    form: PlanLoanForm,
  });

  protected readonly isRepaid = isRepaid;
  protected readonly stopping = {
    title: 'Stop 401(k) Loan',
    message:
      'By selecting stop, you are advising that the loan is satisfied. The balance will be brought to zero and no further payments will be deducted.',
  };
  protected readonly deleting = {
    title: 'Delete 401(k) Loan',
    message:
      'Are you sure you want to delete this loan? Please note, all historical details will also be deleted.',
  };

  protected end(loan: PlanLoan, action: 'stop' | 'delete') {
    return this.service.setEmployee401kLoansUpdateData(
      loanUpdate(this.clientEmployee(), action, loan),
    );
  }
}

const isRepaid = ({ loanBalanceDueAmount }: PlanLoan) => loanBalanceDueAmount === '0.00';

/** "1,234.5" becomes "1234.50". */
function withPlainAmounts(loan: PlanLoan): PlanLoan {
  const plain = (text?: string | null) => plainMoney(readMoney(text));
  return {
    ...loan,
    originalLoanAmount: plain(loan.originalLoanAmount),
    loanPaymentAmount: plain(loan.loanPaymentAmount),
    loanPaybackAmount: plain(loan.loanPaybackAmount),
    loanRepaidAmount: plain(loan.loanRepaidAmount),
    loanBalanceDueAmount: plain(loan.loanBalanceDueAmount),
    overridePaymentAmount: plain(loan.overridePaymentAmount),
  };
}

function largestFirst(one: PlanLoan, other: PlanLoan): number {
  return (
    (readMoney(other.loanBalanceDueAmount) ?? 0) - (readMoney(one.loanBalanceDueAmount) ?? 0) ||
    Number(other.loanNumber) - Number(one.loanNumber)
  );
}

const help: FieldMeaning[] = [
  { label: 'Date', text: 'The date of loan' },
  { label: 'Original Loan Amount', text: 'The total loan amount granted to employee' },
  {
    label: 'Pay Amount',
    text: "The Payment Amount per pay period as detailed in the plan administrator's schedule",
  },
  {
    label: 'Start Date',
    text: 'The pay date when payroll deductions begin. If this field is blank, deductions begin on the next payroll',
  },
  {
    label: 'Pay Back Amount',
    text: 'The amount the employee must pay back on this loan. The value may not match the Loan Amount because it can include principal and interest',
  },
  { label: 'Repaid Amount', text: 'The amount received against the loan' },
  { label: 'TPA Loan Identifier', text: 'Third Party Loan Administrator identifier' },
  {
    label: 'Override Payment Amount',
    text: 'A temporary payment amount that overrides the payment amount originally setup',
  },
  { label: 'Override From Pay Date', text: 'The date the override payment begins' },
  { label: 'Override To Pay Date', text: 'The date the override payment ends' },
];
