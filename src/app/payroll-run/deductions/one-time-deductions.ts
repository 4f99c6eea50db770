import { Component, inject, input, linkedSignal } from '@angular/core';
import { applyEach, form, FormField, min } from '@angular/forms/signals';
import { of } from 'rxjs';
import { AlertBox } from '../../core/messages/alert-box';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { NumberField } from '../../core/ui/field/number-field';
import { PayrollService } from '../run-state/payroll-service';
import { withDeduction, type TimesheetRow } from '../run-state/timesheet';

/** Asks what is taken from this pay of one employee. Closes with the changed row, which isn't saved yet. */
@Component({
  selector: 'app-payroll-hours-earnings-add-deduction',
  imports: [AlertBox, FormDialog, FormField, NumberField],
  template: `
    <app-form-dialog
      saveText="Submit"
      [title]="'One Time Deductions - ' + employee().employeeName"
      [form]="form"
      [save]="submit"
    >
      <div class="row row-cols-1 row-cols-sm-2 g-3">
        @for (deductionCode of deductionCodes; track deductionCode.code) {
          <app-number-field
            unit="$"
            [label]="deductionCode.name"
            [formField]="form[$index].amount"
          />
        } @empty {
          <app-alert-box class="w-100" type="warning" text="No Deductions for selected Batch." />
        }
      </div>
    </app-form-dialog>
  `,
})
export class OneTimeDeductions {
  readonly employee = input.required<TimesheetRow>();

  protected readonly deductionCodes = inject(PayrollService).columns.deductionCodes();
  protected readonly form = form(
    linkedSignal(() =>
      this.deductionCodes.map(({ columnMapping }) => ({
        amount: this.employee()[columnMapping] as number | null,
      })),
    ),
    (deductions) => applyEach(deductions, ({ amount }) => min(amount, 0)),
  );

  protected readonly submit = () =>
    of(
      this.deductionCodes.reduce(
        (row, code, index) => withDeduction(row, code, this.form[index].amount().value() ?? 0),
        this.employee(),
      ),
    );
}
