import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeOptions } from '../../../core/ui/select-box/options';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeeRecurringDeductionsService } from './client-employee-recurring-deductions-service';
import { DeductionForm, type Deduction } from './deduction-form';

interface DeductionReply {
  employeeDeductions: { deductionLineItems: Deduction[]; recordChecksum: string }[];
  availableDeductionCodes: { deductionCode: string; deductionDescription: string }[];
  availableBasisCodes: { basisCode: string; basisDescription: string }[];
  availableDeductionPeriods: { deductionPeriodCode: string }[];
}

@Component({
  selector: 'app-employee-recurring-deductions',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class RecurringDeductions {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeRecurringDeductionsService);

  protected readonly list = defineList({
    title: 'Payroll - Recurring Deductions',
    read: this.service.getEmployeeRecurringDeductions<DeductionReply>,
    record: ({ employeeDeductions, ...reply }) => ({
      lines: employeeDeductions?.[0]?.deductionLineItems ?? [],
      recordChecksum: employeeDeductions?.[0]?.recordChecksum,
      codes: codeOptions(reply.availableDeductionCodes, 'deductionCode', 'deductionDescription'),
      bases: codeOptions(reply.availableBasisCodes, 'basisCode', 'basisDescription'),
      periods: codeOptions(reply.availableDeductionPeriods, 'deductionPeriodCode'),
    }),
    columns: [
      { field: 'deductionCode' },
      { field: 'deductionDescription', caption: 'Description' },
      { field: 'deductionAmount', caption: 'Amount', format: 'currency' },
      {
        id: 'periods',
        caption: 'Periods',
        align: 'right',
        value: ({ deductionPeriods }) => [...(deductionPeriods ?? '')].join(', '),
      },
    ],
    addText: 'Add Recurring Deduction',
    form: DeductionForm,
    // Without its place it can't be told which line is meant.
    isLocked: ({ deductionCodePosition }) => !deductionCodePosition,
    question: 'Are you sure you want to delete this recurring deduction?',
    remove: (line, { recordChecksum, employeeId, clientId }) =>
      this.service.deleteEmployeeRecurringDeductions({
        recordChecksum,
        employeeId,
        clientId,
        deductionCodePosition: line.deductionCodePosition,
        deductionCode: line.deductionCode,
        checksumLine: line.checksumLine,
      }),
  });
}
