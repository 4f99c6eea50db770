/*
 * Lists the scheduled payments of an employee and lets the user add, edit and delete them. The
 * reply for the employee is turned into a `PaymentRecord` with the lines, their checksum and the
 * choices for pay code, status and period. `ListChange` gets this record with the columns, opens
 * `PaymentForm` for a line, and calls `remove` for a deletion. Everything is derived from the
 * reply, so nothing is kept here that could differ from it.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployeeScheduledPaymentsService } from '../payroll-changes/payroll-services';
import { PaymentForm, type Payment, type PaymentRecord } from './payment-form';

/**
 * What the back office returns: the stored payments, with the first entry being the one read, and
 * the codes from which the choices are made.
 */
interface PaymentReply {
  scheduledPaymentItems: { paymentLineItems: Payment[]; recordChecksum: string }[];
  availableClientPayCodes: { payCode: string; payDescription: string }[];
  availablePaymentStatusCodes: {
    paymentStatusCode: string;
    paymentStatusDescription: string;
  }[];
  /**
   * A period has to be a single character, because the form joins the chosen ones without a
   * separator and splits them again by character.
   */
  availablePaymentDeductionPeriods: { paymentDeductionPeriod: string }[];
}

@Component({
  selector: 'app-employee-scheduled-payments',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Scheduled Payments"
      addText="Add Scheduled Payment"
      question="Are you sure you want to delete this scheduled payment?"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [remove]="remove"
    />
  `,
})
export class ScheduledPayments {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeScheduledPaymentsService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeScheduledPayments<PaymentReply>(employeeId, clientId),
  );
  /**
   * Undefined until there is a reply, so an employee without payments can be told from one still
   * loading: the former has a record with no lines, an empty checksum and the full choices.
   */
  protected readonly record = computed((): PaymentRecord | undefined => {
    const reply = this.reply.data();
    const [stored] = reply?.scheduledPaymentItems ?? [];
    return (
      reply && {
        lines: stored?.paymentLineItems ?? [],
        recordChecksum: stored?.recordChecksum ?? '',
        codes: reply.availableClientPayCodes.map((code) => ({
          value: code.payCode,
          text: code.payDescription,
        })),
        statuses: reply.availablePaymentStatusCodes.map((status) => ({
          value: status.paymentStatusCode,
          text: status.paymentStatusDescription,
        })),
        periods: reply.availablePaymentDeductionPeriods.map(({ paymentDeductionPeriod }) => ({
          value: paymentDeductionPeriod,
          text: paymentDeductionPeriod,
        })),
      }
    );
  });

  protected readonly form = PaymentForm;
  protected readonly columns: GridColumn<Payment>[] = [
    { field: 'payCode' },
    { field: 'payStartDate', caption: 'Start Date', format: 'date' },
    { field: 'payStopDate', caption: 'Stop Date', format: 'date' },
    {
      id: 'periods',
      caption: 'Deduction Period',
      // The periods come as one text with a character for each, so "13" is shown as "1 , 3".
      value: ({ payDeductionPeriod }) => [...payDeductionPeriod].join(' , '),
    },
    { field: 'paymentActiveStatusDesc', caption: 'Status', align: 'right' },
    { field: 'payAmount', caption: 'Amount', format: 'currency' },
  ];

  /**
   * The index is enough to name the line, unlike a recurring deduction, which is sent with its
   * code and a checksum of its own. The checksum of the record is read at the time of the call, so
   * it belongs to the reply now on screen. Being an arrow function, it keeps its `this` when
   * `ListChange` calls it.
   */
  protected readonly remove = ({ paymentsIndex }: Payment) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeeScheduledPayments({
      recordChecksum: this.record()!.recordChecksum,
      employeeId,
      clientId,
      paymentLineItems: [{ paymentsIndex }],
    });
  };
}
