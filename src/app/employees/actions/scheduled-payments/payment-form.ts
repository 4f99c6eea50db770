import { Component, computed, inject } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { readMoney } from '../../../core/money/money';
import { DateField } from '../../../core/ui/date-field/date-field';
import { cents } from '../../../core/ui/field/cents';
import { NumberField } from '../../../core/ui/field/number-field';
import { withOwn } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { LineCode } from '../../change-dialog/line-code';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { PayPeriods, somePeriod } from '../../change-dialog/pay-periods';
import { ClientEmployeeScheduledPaymentsService } from './client-employee-scheduled-payments-service';

/** A line as it comes. */
export type Payment = Sparse<{
  paymentsIndex: string;
  payCode: string;
  payDescription: string;
  payStartDate: string;
  payStopDate: string;
  payAmount: number | string | null;
  /** One character for each. */
  payDeductionPeriod: string;
  paymentActiveStatusCode: string;
  paymentActiveStatusDesc: string;
}>;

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
          [formField]="form.pay.periods"
        />
        <app-select-box label="Status" [options]="statuses()" [formField]="form.status" />
        <app-number-field
          takesMinus
          label="Amount"
          unit="$"
          placeholder="Enter Amount"
          [formField]="form.pay.amount"
        />
      }
    </app-line-form>
  `,
})
export class PaymentForm extends LineForm<Payment, PaymentRecord> {
  private readonly service = inject(ClientEmployeeScheduledPaymentsService);
  private readonly dates = inject(DateFormatter);

  protected readonly codes = computed(() => {
    const line = this.line();
    return withOwn(this.record().codes, line?.payCode, line?.payDescription);
  });
  protected readonly statuses = computed(() => {
    const { paymentActiveStatusCode, paymentActiveStatusDesc } = this.line() ?? {};
    return withOwn(this.record().statuses, paymentActiveStatusCode, paymentActiveStatusDesc);
  });

  protected readonly form = form(
    this.draft(
      (line) => ({
        code: line?.payCode ?? null,
        startDate: this.dates.parse(line?.payStartDate),
        stopDate: this.dates.parse(line?.payStopDate),
        status: line?.paymentActiveStatusCode ?? null,
        pay: { periods: [...(line?.payDeductionPeriod ?? '')], amount: readMoney(line?.payAmount) },
      }),
      { code: ({ code }) => code, place: 'paymentsIndex' },
    ),
    ({ code, status, pay }) => {
      required(code);
      somePeriod(pay.periods);
      required(status);
      required(pay.amount);
      cents(pay.amount);
    },
  );

  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const { code, startDate, stopDate, status, pay } = this.form().value();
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
          payAmount: pay.amount,
          payDescription: line?.payCode
            ? line.payDescription
            : this.codes().find(({ value }) => value === code)?.text,
          payCode: code,
          paymentsIndex: line?.paymentsIndex ?? '',
          payDeductionPeriod: pay.periods.join(''),
          paymentActiveStatusCode: status,
        },
      ],
    });
  };
}
