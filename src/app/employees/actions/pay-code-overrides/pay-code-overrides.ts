/*
 * Lists the pay code overrides of an employee, with PayCodeForm for adding and changing them and a
 * call for deleting. The reply wraps the lines in a group that has one checksum; the record
 * unwraps the first group and keeps its checksum beside the lines. That checksum then goes out
 * with a deletion, as it does when the form saves.
 */
import { Component, inject, input } from '@angular/core';
import { readMoney } from '../../../core/money/money';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeAndTextOptions } from '../../../core/ui/select-box/options';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { PayCodeForm, type Override } from './pay-code-form';
import { PayCodeService } from './pay-code-service';

interface OverridesReply {
  /**
   * The record is built from the first entry; further entries aren't read.
   */
  employeePayCodeOverrides: { overrideLineItems: Override[]; recordChecksum: string }[];
  availableEarningCodes: { earningCode: string; earningCodeDescription: string }[];
}

@Component({
  selector: 'app-employee-payroll-pay-code',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class PayCodeOverrides {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(PayCodeService);

  protected readonly list = defineList({
    title: 'Pay Code Overrides',
    read: this.service.getEmployeePaycodeOverrides<OverridesReply>,
    // A reply without groups gives no lines and no checksum. Rates are read as numbers first, so
    // that a zero in text form, such as '0.00', also ends as null, while '21.00' becomes 21. The
    // other fields of a line stay as they came.
    record: ({ employeePayCodeOverrides, availableEarningCodes }) => ({
      lines: (employeePayCodeOverrides?.[0]?.overrideLineItems ?? []).map((line) => ({
        ...line,
        // A rate of 0 is none.
        payRate: readMoney(line.payRate) || null,
      })),
      recordChecksum: employeePayCodeOverrides?.[0]?.recordChecksum,
      codes: codeAndTextOptions(availableEarningCodes, 'earningCode', 'earningCodeDescription'),
    }),
    columns: [
      { field: 'payCode', sort: true },
      { field: 'payCodeDescription', sort: true },
      { field: 'payRate', format: 'fixedPoint', decimals: 4, align: 'left', sort: true },
      { field: 'multiplier', align: 'left', sort: true },
      { field: 'actualPayRate', format: 'fixedPoint', decimals: 4, align: 'left', sort: true },
    ],
    addText: 'Add Code',
    form: PayCodeForm,
    // Without its place it can't be told which line is meant.
    isLocked: ({ payCodeIndex }) => !payCodeIndex,
    question: 'Are you sure you want to delete this pay code?',
    // The index finds the line within the record, so it has to come from the same reading as the
    // checksum that is sent with it.
    remove: ({ payCodeIndex }, { employeeId, clientId, recordChecksum }) =>
      this.service.deleteEmployeePaycodeOverrides({
        employeeId,
        clientId,
        recordChecksum,
        overrideLineItems: [{ payCodeIndex }],
      }),
  });
}
