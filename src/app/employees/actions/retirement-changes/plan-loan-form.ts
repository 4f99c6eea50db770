import { Component, inject } from '@angular/core';
import { disabled, form, FormField, min, required } from '@angular/forms/signals';
import { newRecord } from '../../../core/back-office/back-office';
import type { Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { formatMoney, plainMoney, readMoney } from '../../../core/money/money';
import { DateField } from '../../../core/ui/date-field/date-field';
import { cents } from '../../../core/ui/field/cents';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { TextField } from '../../../core/ui/field/text-field';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployee401kLoansService } from './client-employee-401k-loans-service';
import { onOwnLiability } from './liability';

/** A line as it comes, but for the amounts: texts with two decimals, empty without one. */
export type PlanLoan = Sparse<{
  /** None before the loan is stored. */
  loanNumber: string | number;
  loanDate: string;
  originalLoanAmount: string;
  loanPaymentAmount: string;
  loanStartDate: string;
  loanPaybackAmount: string;
  loanRepaidAmount: string;
  loanBalanceDueAmount: string;
  tpaLoanIdentifier: string;
  overridePaymentAmount: string;
  overrideFromPayDate: string;
  overrideToPayDate: string;
  retirementPlanId: string;
  loanRecordChecksum: string;
}>;

interface PlanLoanRecord extends LineRecord<PlanLoan> {
  clientPlan?: string | null;
}

const item = '- 401(k) Loan';

@Component({
  selector: 'app-plan-loan-form',
  imports: [DateField, FormField, LineFormDialog, NumberField, ReadOnlyField, TextField],
  template: `
    <app-line-form [item]="item" saveText="Confirm" [of]="this" [form]="form" [save]="askAndSave">
      @if (line(); as loan) {
        <app-read-only-field label="Loan Number">{{ loan.loanNumber }}</app-read-only-field>
      }
      <app-date-field label="Loan Date" [formField]="form.date" />
      <app-number-field label="Original Loan Amount" unit="$" [formField]="form.amount" />
      <app-number-field label="Payment Amount" unit="$" [formField]="form.payment" />
      <app-date-field label="Deduction Start Date" [formField]="form.startDate" />
      <app-number-field
        label="Payback Amount"
        hint="All that is to be paid back, not a single payment"
        unit="$"
        [formField]="form.payback"
      />
      @if (line(); as loan) {
        <app-read-only-field label="Repaid Amount">
          {{ money(loan.loanRepaidAmount) }}
        </app-read-only-field>
        <app-read-only-field label="Balance Due">
          {{ money(loan.loanBalanceDueAmount) }}
        </app-read-only-field>
      }
      <app-text-field label="TPA Loan Identifier" [formField]="form.identifier" />
      <app-number-field
        label="Override Payment Amount"
        unit="$"
        [formField]="form.override.payment"
      />
      <app-date-field label="Override From PayDate" [formField]="form.override.from" />
      <app-date-field label="Override To PayDate" [formField]="form.override.to" />
    </app-line-form>
  `,
})
export class PlanLoanForm extends LineForm<PlanLoan, PlanLoanRecord> {
  private readonly service = inject(ClientEmployee401kLoansService);
  private readonly dates = inject(DateFormatter);

  protected readonly item = item;
  protected readonly money = formatMoney;

  protected readonly form = form(
    this.draft(
      (loan) => ({
        date: this.dates.parse(loan?.loanDate),
        amount: readMoney(loan?.originalLoanAmount),
        payment: readMoney(loan?.loanPaymentAmount),
        startDate: this.dates.parse(loan?.loanStartDate),
        payback: readMoney(loan?.loanPaybackAmount),
        identifier: loan?.tpaLoanIdentifier ?? '',
        override: {
          payment: readMoney(loan?.overridePaymentAmount),
          from: this.dates.parse(loan?.overrideFromPayDate),
          to: this.dates.parse(loan?.overrideToPayDate),
        },
      }),
      { place: 'loanNumber' },
    ),
    (loan) => {
      required(loan.date);
      required(loan.amount);
      required(loan.payment);
      required(loan.startDate);
      required(loan.payback);
      for (const amount of [loan.amount, loan.payment, loan.payback, loan.override.payment]) {
        min(amount, 0);
        cents(amount);
      }
      // What was agreed with the administrator of the plan stays.
      const isAgreed = { when: () => !!this.line() };
      disabled(loan.date, isAgreed);
      disabled(loan.amount, isAgreed);
      disabled(loan.startDate, isAgreed);
      disabled(loan.identifier, isAgreed);
    },
  );

  protected readonly save = () => {
    const loan = this.form().value();
    const line = this.line();
    return this.service.setEmployee401kLoansUpdateData(
      loanUpdate(this.employee(), '', {
        loanNumber: line?.loanNumber,
        loanDate: this.dates.format(loan.date),
        originalLoanAmount: plainMoney(loan.amount),
        loanPaymentAmount: plainMoney(loan.payment),
        loanStartDate: this.dates.format(loan.startDate),
        loanPaybackAmount: plainMoney(loan.payback),
        loanRepaidAmount: line?.loanRepaidAmount,
        loanBalanceDueAmount: line?.loanBalanceDueAmount ?? '',
        tpaLoanIdentifier: loan.identifier,
        overridePaymentAmount: plainMoney(loan.override.payment),
        overrideFromPayDate: this.dates.format(loan.override.from),
        overrideToPayDate: this.dates.format(loan.override.to),
        retirementPlanId: line ? line.retirementPlanId : this.record().clientPlan,
        loanRecordChecksum: line ? line.loanRecordChecksum : newRecord,
      }),
    );
  };
  protected readonly askAndSave = onOwnLiability(this, item, this.save);
}

export function loanUpdate(
  { employeeId, clientId }: { employeeId: string; clientId: string },
  loanUpdateAction: '' | 'stop' | 'delete',
  loan: PlanLoan,
) {
  return {
    employeeId,
    clientId,
    employeeRetirementLoans: [
      {
        loanDate: loan.loanDate,
        loanStartDate: loan.loanStartDate,
        overrideFromPayDate: loan.overrideFromPayDate,
        overrideToPayDate: loan.overrideToPayDate,
        loanNumber: loan.loanNumber,
        originalLoanAmount: loan.originalLoanAmount,
        loanBalanceDueAmount: loan.loanBalanceDueAmount,
        loanPaybackAmount: loan.loanPaybackAmount,
        loanRepaidAmount: loan.loanRepaidAmount || 0,
        loanPaymentAmount: loan.loanPaymentAmount,
        overridePaymentAmount: loan.overridePaymentAmount,
        retirementPlanId: loan.retirementPlanId,
        tpaLoanIdentifier: loan.tpaLoanIdentifier,
        loanRecordChecksum: loan.loanRecordChecksum,
        loanUpdateAction,
      },
    ],
  };
}
