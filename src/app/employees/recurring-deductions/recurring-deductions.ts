/*
 * Lists the recurring deductions of an employee and lets the user add, edit and delete them. The
 * reply for the employee is reshaped into a `DeductionRecord`, which holds the lines, their
 * checksum and the choices for the form. `ListChange` receives the reply, the record, the columns,
 * the form and the delete call, and runs the screen with them. A new employee in the input leads
 * to a new request, and the record follows from its reply.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { ClientEmployeeRecurringDeductionsService } from '../payroll-changes/payroll-services';
import { DeductionForm, type Deduction, type DeductionRecord } from './deduction-form';

/**
 * The stored deductions come as a list of records, of which this screen reads the first; the other
 * lists are what the form offers.
 */
interface DeductionReply {
  employeeDeductions: { deductionLineItems: Deduction[]; recordChecksum: string }[];
  availableDeductionCodes: { deductionCode: string; deductionDescription: string }[];
  availableBasisCodes: { basisCode: string; basisDescription: string }[];
  availableDeductionPeriods: { deductionPeriodCode: string }[];
}

@Component({
  selector: 'app-employee-recurring-deductions',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Payroll - Recurring Deductions"
      addText="Add Recurring Deduction"
      question="Are you sure you want to delete this recurring deduction?"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [remove]="remove"
    />
  `,
})
export class RecurringDeductions {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeRecurringDeductionsService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeRecurringDeductions<DeductionReply>(employeeId, clientId),
  );
  /**
   * Undefined until there is a reply. An employee without stored deductions still gets a record,
   * with no lines and an empty checksum, so the choices for a first line are there.
   */
  protected readonly record = computed((): DeductionRecord | undefined => {
    const reply = this.reply.data();
    const [stored] = reply?.employeeDeductions ?? [];
    return (
      reply && {
        lines: stored?.deductionLineItems ?? [],
        recordChecksum: stored?.recordChecksum ?? '',
        codes: reply.availableDeductionCodes.map((code) => ({
          value: code.deductionCode,
          text: code.deductionDescription,
        })),
        bases: reply.availableBasisCodes.map((basis) => ({
          value: basis.basisCode,
          text: basis.basisDescription,
        })),
        periods: reply.availableDeductionPeriods.map(({ deductionPeriodCode }) => ({
          value: deductionPeriodCode,
          text: deductionPeriodCode,
        })),
      }
    );
  });

  /**
   * The class itself, not an instance, goes to `ListChange`.
   */
  protected readonly form = DeductionForm;
  protected readonly columns: GridColumn<Deduction>[] = [
    { field: 'deductionCode' },
    { field: 'deductionDescription', caption: 'Description' },
    { field: 'deductionAmount', caption: 'Amount', format: 'currency' },
    {
      id: 'periods',
      caption: 'Periods',
      align: 'right',
      // The periods are joined for display, so 1 and 2 read "1, 2". As the text is computed, the
      // column has an `id` in place of a `field`.
      value: ({ deductionPeriods }) => [...deductionPeriods].join(', '),
    },
  ];

  /**
   * An arrow function, because it is passed on as an input and must keep its `this`. It needs a
   * loaded record, which holds whenever there is a line to delete. The checksum of the record goes
   * along with that of the line.
   */
  protected readonly remove = (line: Deduction) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeeRecurringDeductions({
      recordChecksum: this.record()!.recordChecksum,
      employeeId,
      clientId,
      deductionCodePosition: line.deductionCodePosition,
      deductionCode: line.deductionCode,
      checksumLine: line.checksumLine,
    });
  };
}
