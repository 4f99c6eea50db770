import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeOptions } from '../../../core/ui/select-box/options';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeeScheduledPaymentsService } from './client-employee-scheduled-payments-service';
import { PaymentForm, type Payment } from './payment-form';

interface PaymentReply {
  scheduledPaymentItems: { paymentLineItems: Payment[]; recordChecksum: string }[];
  availableClientPayCodes: { payCode: string; payDescription: string }[];
  availablePaymentStatusCodes: {
    paymentStatusCode: string;
    paymentStatusDescription: string;
  }[];
  availablePaymentDeductionPeriods: { paymentDeductionPeriod: string }[];
}

@Component({
  selector: 'app-employee-scheduled-payments',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class ScheduledPayments {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeScheduledPaymentsService);

  protected readonly list = defineList({
    title: 'Scheduled Payments',
    read: this.service.getEmployeeScheduledPayments<PaymentReply>,
    record: ({ scheduledPaymentItems, ...reply }) => ({
      lines: scheduledPaymentItems?.[0]?.paymentLineItems ?? [],
      recordChecksum: scheduledPaymentItems?.[0]?.recordChecksum,
      codes: codeOptions(reply.availableClientPayCodes, 'payCode', 'payDescription'),
      statuses: codeOptions(
        reply.availablePaymentStatusCodes,
        'paymentStatusCode',
        'paymentStatusDescription',
      ),
      periods: codeOptions(reply.availablePaymentDeductionPeriods, 'paymentDeductionPeriod'),
    }),
    columns: [
      { field: 'payCode' },
      { field: 'payStartDate', caption: 'Start Date', format: 'date' },
      { field: 'payStopDate', caption: 'Stop Date', format: 'date' },
      {
        id: 'periods',
        caption: 'Deduction Period',
        value: ({ payDeductionPeriod }) => [...(payDeductionPeriod ?? '')].join(' , '),
      },
      { field: 'paymentActiveStatusDesc', caption: 'Status', align: 'right' },
      { field: 'payAmount', caption: 'Amount', format: 'currency' },
    ],
    addText: 'Add Scheduled Payment',
    form: PaymentForm,
    // Without its place it can't be told which line is meant.
    isLocked: ({ paymentsIndex }) => !paymentsIndex,
    question: 'Are you sure you want to delete this scheduled payment?',
    remove: ({ paymentsIndex }, { recordChecksum, employeeId, clientId }) =>
      this.service.deleteEmployeeScheduledPayments({
        recordChecksum,
        employeeId,
        clientId,
        paymentLineItems: [{ paymentsIndex }],
      }),
  });
}
