/*
 * Adds or edits one scheduled payment of an employee in a dialog. The line, if there is one, fills
 * the form, and without a line the form starts empty and shows little more than the pay code until
 * one is chosen. On saving, the values are turned back into the texts of the back office and sent
 * as a list of one line, with the checksum of the record. Before a line is added, `canAdd`
 * compares the latest record with the one on screen.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../core/back-office/filled';
import { DateFormatter } from '../../core/dates/date-formatter';
import { readMoney } from '../../core/money/money';
import { DateField } from '../../core/ui/date-field/date-field';
import { cents } from '../../core/ui/field/cents';
import { NumberField } from '../../core/ui/field/number-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../core/ui/select-box/select-box';
import { LineCode } from '../change-dialog/line-code';
import { LineForm, LineFormDialog } from '../change-dialog/line-form';
import type { LineRecord } from '../change-dialog/list';
import { PayPeriods, somePeriod } from '../change-dialog/pay-periods';
import { ClientEmployeeScheduledPaymentsService } from '../payroll-changes/payroll-services';

/** A line as it comes. */
export type Payment = Sparse<{
  /**
   * Names the line when it is saved or deleted; a new line is sent with an empty one.
   */
  paymentsIndex: string;
  payCode: string;
  payDescription: string;
  payStartDate: string;
  payStopDate: string;
  /**
   * May be a number, a text or null, so it goes through `readMoney` before the number field gets
   * it.
   */
  payAmount: number | string | null;
  /** One character for each. */
  payDeductionPeriod: string;
  paymentActiveStatusCode: string;
  paymentActiveStatusDesc: string;
}>;

/**
 * Besides the stored lines, the choices that the form offers for pay code, status and period.
 */
interface PaymentRecord extends LineRecord<Payment> {
  codes: SelectOption<string>[];
  statuses: SelectOption<string>[];
  periods: SelectOption<string>[];
}

@Component({
  selector: 'app-payment-form',
  imports: [DateField, FormField, LineCode, LineFormDialog, NumberField, PayPeriods, SelectBox],
  template: `
    <app-line-form
      item="- Scheduled Payment"
      saveText="Confirm"
      [of]="this"
      [form]="form"
      [save]="save"
    >
      <app-line-code
        label="Pay Code Description"
        codeLabel="Pay Code"
        [options]="codes()"
        [form]="form"
      />
      @if (form.code().value()) {
        <app-date-field label="Start Date" [formField]="form.startDate" />
        <app-date-field label="Stop Date" [formField]="form.stopDate" />
        <app-select-box
          appPayPeriods
          multiple
          label="Deduction Period"
          allText="All Periods"
          placeholder="Select Deduction Periods"
          [options]="record().periods"
          [formField]="form.periods"
        />
        <app-select-box label="Status" [options]="record().statuses" [formField]="form.status" />
        <app-number-field
          label="Amount"
          unit="$"
          placeholder="Enter Amount"
          [formField]="form.amount"
        />
      }
    </app-line-form>
  `,
})
export class PaymentForm extends LineForm<Payment, PaymentRecord> {
  private readonly service = inject(ClientEmployeeScheduledPaymentsService);
  private readonly dates = inject(DateFormatter);

  /**
   * An edited line offers its own code alone, so it shows its description even if the company's
   * list lacks that code. When this gives no option, as for a new line, the full list is offered.
   */
  protected readonly codes = computed(() => {
    const line = this.line();
    const own = codeOptions(line && [line], 'payCode', 'payDescription');
    return own.length ? own : this.record().codes;
  });

  /**
   * The values follow the line and start over when it changes. A new line begins with nulls and no
   * periods.
   */
  protected readonly form = form(
    linkedSignal(() => {
      // The periods are split into characters for the select box, so "13" becomes "1" and "3";
      // `save` joins them to "13" again.
      const line = this.line();
      return {
        code: line?.payCode ?? null,
        startDate: this.dates.parse(line?.payStartDate),
        stopDate: this.dates.parse(line?.payStopDate),
        periods: [...(line?.payDeductionPeriod ?? '')],
        status: line?.paymentActiveStatusCode ?? null,
        amount: readMoney(line?.payAmount),
      };
    }),
    (payment) => {
      // Start and stop date are left out here, so a payment can be saved without them.
      required(payment.code);
      somePeriod(payment.periods);
      required(payment.status);
      required(payment.amount);
      cents(payment.amount);
    },
  );

  /** Else two people who enter the same bonus would have it paid twice. */
  protected override canAdd(latest: PaymentRecord): boolean {
    // Only lines with the chosen pay code count. If the screen shows one such line and the latest
    // record has two, somebody else has added one, and 2 <= 1 refuses the addition. With one or
    // none in the latest record it goes ahead, and new lines with other codes do not matter.
    const code = this.form.code().value();
    const count = ({ lines }: PaymentRecord) =>
      lines.filter(({ payCode }) => payCode === code).length;
    return count(latest) <= count(this.record());
  }

  /**
   * The ids and the checksum come from `keys()`, the rest from the form. A line that had a pay
   * code keeps its stored description, while a new one takes the text of the chosen option.
   */
  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const { code, startDate, stopDate, periods, status, amount } = this.form().value();
    const line = this.line();
    return this.service.setEmployeeScheduledPayments({
      employeeId,
      clientId,
      recordChecksum,
      paymentLineItems: [
        {
          ...asRead(
            {
              payStartDate: this.dates.format(startDate),
              payStopDate: this.dates.format(stopDate),
            },
            line,
          ),
          payAmount: amount,
          payDescription: line?.payCode
            ? line.payDescription
            : this.codes().find(({ value }) => value === code)?.text,
          payCode: code,
          paymentsIndex: line?.paymentsIndex ?? '',
          payDeductionPeriod: periods.join(''),
          paymentActiveStatusCode: status,
        },
      ],
    });
  };
}
