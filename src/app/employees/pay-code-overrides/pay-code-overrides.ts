/*
 * Lists the pay codes for which an employee has rates of their own, and lets the user add or
 * delete them. The reply is reshaped into one record of lines, earning codes and a checksum, which
 * feeds the list component and its form. Deleting takes its checksum from that same record, so it
 * needs a reply first.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { PayCodeService } from '../payroll-changes/payroll-services';
import { PayCodeForm, type Override, type OverrideRecord } from './pay-code-form';

interface OverridesReply {
  employeePayCodeOverrides: { overrideLineItems: Override[]; recordChecksum: string }[];
  availableEarningCodes: { earningCode: string; earningCodeDescription: string }[];
}

@Component({
  selector: 'app-employee-payroll-pay-code',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Pay Code Overrides"
      addText="Add Code"
      question="Are you sure you want to delete this pay code?"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [remove]="remove"
    />
  `,
})
export class PayCodeOverrides {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(PayCodeService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeePaycodeOverrides<OverridesReply>(employeeId, clientId),
  );
  protected readonly record = computed((): OverrideRecord | undefined => {
    const reply = this.reply.data();
    // The first entry holds the overrides. An employee without one still gets a record, with no
    // lines and an undefined checksum, so that a first code can be added.
    const [stored] = reply?.employeePayCodeOverrides ?? [];
    // Rates are turned into numbers on the way: "12.5" becomes 12.5, while "0.00", an empty text
    // or one that is no number becomes null. The earning codes are read without a fallback and
    // must be in every reply.
    return (
      reply && {
        lines: (stored?.overrideLineItems ?? []).map((line) => ({
          ...line,
          // A rate of 0 is none.
          payRate: Number(line.payRate) || null,
        })),
        recordChecksum: stored?.recordChecksum,
        codes: reply.availableEarningCodes.map((code) => ({
          value: code.earningCode,
          text: `${code.earningCode} - ${code.earningCodeDescription}`,
        })),
      }
    );
  });

  protected readonly form = PayCodeForm;
  protected readonly columns: GridColumn<Override>[] = [
    { field: 'payCode', sort: true },
    { field: 'payCodeDescription', sort: true },
    { field: 'payRate', format: 'fixedPoint', decimals: 4, align: 'left', sort: true },
    { field: 'multiplier', align: 'left', sort: true },
    { field: 'actualPayRate', format: 'fixedPoint', decimals: 4, align: 'left', sort: true },
  ];

  /**
   * The index picks out the one line to delete, while the checksum stands for the whole set of
   * overrides. The employee is read at the time of the call, not when the component is created.
   */
  protected readonly remove = ({ payCodeIndex }: Override) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeePaycodeOverrides({
      employeeId,
      clientId,
      recordChecksum: this.record()!.recordChecksum,
      overrideLineItems: [{ payCodeIndex }],
    });
  };
}
