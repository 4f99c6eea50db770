/*
 * Adds a loan or changes one in a dialog. The draft turns a line as it was read into form values:
 * dates are parsed, amounts go through readMoney and the frequency becomes one of the offered
 * options. The schema then checks these values, and save turns them back into the flat shape that
 * the service stores. What the form has no field for, such as the repaid amount, is taken from the
 * line again on saving.
 */
import { Component, computed, inject } from '@angular/core';
import { form, FormField, min, required } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { readMoney } from '../../../core/money/money';
import { DateField } from '../../../core/ui/date-field/date-field';
import { cents } from '../../../core/ui/field/cents';
import { NumberField } from '../../../core/ui/field/number-field';
import { TextField } from '../../../core/ui/field/text-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployeePayrollLoansService } from './client-employee-payroll-loans-service';

/** A line as it comes. */
export type Loan = Sparse<{
  loanId: string;
  loanDate: string;
  loanStartDate: string;
  loanStopDate: string;
  /**
   * Amounts may come as text or as numbers; readMoney brings both into one shape for the number
   * fields.
   */
  loanAmount: number | string;
  loanPaymentAmount: number | string;
  loanPaybackAmount: number | string;
  loanRepaidAmount: number;
  loanReason: string;
  /**
   * Shown by Loans as a status; the form has no field for it and save doesn't send it.
   */
  loanActive: boolean;
  loanPaymentFrequencyCode: string;
  loanPaymentFrequencyDescription: string;
  recordChecksum: string;
}>;

/**
 * Option values are text or numbers, because the options are built either from the codes of the
 * reply or from the service's own list with its numeric ids.
 */
interface LoanRecord extends LineRecord<Loan> {
  frequencies: SelectOption<string | number>[];
}

@Component({
  selector: 'app-loan-form',
  imports: [DateField, FormField, LineFormDialog, NumberField, SelectBox, TextField],
  template: `
    <app-line-form item="- Payroll Loan" saveText="Confirm" [of]="this" [form]="form" [save]="save">
      <app-date-field label="Loan Date" [formField]="form.date" />
      <app-text-field label="Reason" placeholder="Enter Reason" [formField]="form.reason" />
      <app-number-field
        label="Amount"
        placeholder="Enter Amount"
        unit="$"
        [formField]="form.terms.amount"
      />
      <app-number-field
        label="Payment Amount"
        placeholder="Enter Payment Amount"
        unit="$"
        [formField]="form.terms.payment"
      />
      <app-select-box
        label="Payment Frequency"
        [options]="frequencies()"
        [formField]="form.terms.frequency"
      />
      <app-date-field label="Payment Start Date" [formField]="form.startDate" />
      <app-date-field
        label="Payment Stop Date"
        hint="Entering a Payment Stop Date will cause the Loan Deduction to stop on that date, even if the Loan Payback Amount has not been reached"
        [formField]="form.stopDate"
      />
      <app-number-field
        label="Loan Payback Amount"
        placeholder="Enter Loan Payback Amount"
        hint="All that is to be paid back, not a single payment"
        unit="$"
        [formField]="form.terms.payback"
      />
    </app-line-form>
  `,
})
export class LoanForm extends LineForm<Loan, LoanRecord> {
  private readonly service = inject(ClientEmployeePayrollLoansService);
  private readonly dates = inject(DateFormatter);

  /** The company may no longer offer the frequency of an old loan. */
  protected readonly frequencies = computed((): SelectOption<string | number>[] => {
    const [line, offered] = [this.line(), this.record().frequencies];
    // While a loan is being added there is no line, so there is no option of its own and the
    // offered ones are all there is.
    const own = codeOptions(
      line && [line],
      'loanPaymentFrequencyCode',
      'loanPaymentFrequencyDescription',
    );
    // Compared as text, since a code of '1' in the line has to match an offered 1. With 1 and 2
    // offered, a loan at '3' gets the options '3', 1 and 2, while a loan at '1' leaves the list as
    // it is.
    const isOffered = offered.some(({ value }) => `${value}` === `${own[0]?.value}`);
    return isOffered ? offered : [...own, ...offered];
  });

  /**
   * The amounts and the frequency are grouped under terms, and the template, the schema and save
   * all reach them by that path. Renaming the group means changing all three.
   */
  protected readonly form = form(
    this.draft(
      (line) => {
        const [first] = this.frequencies();
        // The text is a second way to find the option: a line that lacks a usable code but says
        // MONTHLY still finds the option with that text. The value taken is the option's, so a
        // code of '1' becomes the number 1 where the options hold numbers.
        const own = this.frequencies().find(
          ({ value, text }) =>
            `${value}` === `${line?.loanPaymentFrequencyCode}` ||
            text === line?.loanPaymentFrequencyDescription,
        );
        // A new loan starts with the first frequency. A stored loan that matches no option starts
        // with null instead of a frequency it never had, and the required rule then asks for a
        // choice.
        return {
          date: this.dates.parse(line?.loanDate),
          reason: line?.loanReason ?? '',
          terms: {
            amount: readMoney(line?.loanAmount),
            payment: readMoney(line?.loanPaymentAmount),
            frequency: (line ? own : first)?.value ?? null,
            payback: readMoney(line?.loanPaybackAmount),
          },
          startDate: this.dates.parse(line?.loanStartDate),
          stopDate: this.dates.parse(line?.loanStopDate),
        };
      },
      { place: 'loanId' },
    ),
    ({ date, reason, terms }) => {
      // The start and stop dates have no rule here, so a loan can be saved without either.
      required(date);
      required(reason);
      required(terms.frequency);
      // All three amounts share the same rules: 0.50 falls below the minimum of 1, and 12.345 is
      // refused by cents although it is above that minimum.
      for (const amount of [terms.amount, terms.payment, terms.payback]) {
        required(amount);
        min(amount, 1);
        cents(amount);
      }
    },
  );

  /**
   * The loan id and the repaid amount decide whether the loan goes on or begins anew: a stored
   * loan sends back its own, such as '7' and 100, while a new one sends '' and 0.
   */
  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const line = this.line();
    // Once terms is taken out, the rest holds the dates and the reason. Dates are formatted as
    // text before they are sent.
    const { terms, ...loan } = this.form().value();
    return this.service.setEmployeePayrollLoansData({
      employeeId,
      clientId,
      recordChecksum,
      ...asRead(
        {
          loanStopDate: this.dates.format(loan.stopDate),
          loanDate: this.dates.format(loan.date),
          loanStartDate: this.dates.format(loan.startDate),
        },
        line,
      ),
      loanAmount: terms.amount,
      loanRepaidAmount: line ? line.loanRepaidAmount : 0,
      loanPaymentAmount: terms.payment,
      loanPaybackAmount: terms.payback,
      loanReason: loan.reason,
      loanPaymentFrequencyCode: terms.frequency,
      loanId: line?.loanId ?? '',
    });
  };
}
