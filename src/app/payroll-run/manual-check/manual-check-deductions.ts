import { Component, computed, inject } from '@angular/core';
import { RadioField } from '../../core/ui/field/radio-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { periodOptions, typeOptions } from '../deductions/deduction-options';
import { Deductions } from '../deductions/deductions';
import { deductionPeriods, type TimesheetRow } from '../run-state/timesheet';
import { RosterSheet } from '../sheet/roster-sheet';

/** Step 2 of a manual check: its deductions are entered by hand, or are those of a pay period. */
@Component({
  selector: 'app-manual-check-deductions',
  imports: [Deductions, RadioField, SelectBox],
  template: `
    @let employee = row();
    <div class="d-flex flex-wrap align-items-start gap-3 mb-3">
      <app-radio-field
        label="Deduction Type"
        [options]="types"
        [value]="employee.selectedDeductionType"
        (valueChange)="change({ selectedDeductionType: $event! })"
      />
      <app-select-box
        label="Deduction Period"
        [options]="periods"
        [disabled]="employee.selectedDeductionType !== 'Deduction Period'"
        [value]="employee.selectedDeductionPeriodValue.id"
        (valueChange)="change({ selectedDeductionPeriodValue: deductionPeriods[$event! - 1] })"
      />
    </div>
    <app-payroll-deductions />
  `,
})
export class ManualCheckDeductions {
  private readonly sheet = inject(RosterSheet);

  protected readonly row = computed(() => this.sheet.rows()[0]);
  protected readonly types = typeOptions;
  protected readonly periods = periodOptions;
  protected readonly deductionPeriods = deductionPeriods;

  protected change(
    change: Partial<Pick<TimesheetRow, 'selectedDeductionType' | 'selectedDeductionPeriodValue'>>,
  ): void {
    this.sheet.edit(this.row().id, (row) => ({ ...row, ...change }));
  }
}
