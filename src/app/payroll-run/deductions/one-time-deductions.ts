/*
 * Edits a copy of one row's deductions in a form and closes with a function that writes them into
 * a row. Type, period and amounts start from the employee; the type decides whether the period or
 * the amounts are enabled. Nothing is sent from here: the caller applies the function to the row
 * it holds by then. Amounts are tied to their codes by position alone.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { applyEach, disabled, form, FormField, min } from '@angular/forms/signals';
import { of } from 'rxjs';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { NumberField } from '../../core/ui/field/number-field';
import { RadioField } from '../../core/ui/field/radio-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import {
  decimalsOf,
  deductionPeriods,
  withDeduction,
  type TimesheetRow,
} from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { periodOptions, typeOptions } from './deduction-options';

/** Asks what is taken from this pay of one employee. Closes with the change of the row, which isn't saved yet. */
@Component({
  selector: 'app-payroll-hours-earnings-add-deduction',
  imports: [FormDialog, FormField, NothingHere, NumberField, RadioField, SelectBox],
  template: `
    <app-form-dialog
      saveText="Submit"
      [title]="'One Time Deductions - ' + employee().employeeName"
      [form]="form"
      [record]="null"
      [save]="submit"
    >
      <div class="row row-cols-1 row-cols-sm-2 g-3">
        @if (isManual()) {
          <app-radio-field label="Deduction Type" [options]="types" [formField]="form.type" />
          <app-select-box label="Deduction Period" [options]="periods" [formField]="form.period" />
        }
        @for (deductionCode of deductionCodes; track deductionCode.code) {
          <!-- None of them is taken with a period; what was typed comes back with "Manual". -->
          @let isByPeriod = form.amounts().disabled();
          @if (isByPeriod) {
            <app-number-field unit="$" disabled [label]="deductionCode.name" [value]="0" />
          }
          <app-number-field
            unit="$"
            [class.d-none]="isByPeriod"
            [label]="deductionCode.name"
            [decimals]="decimalsOf(deductionCode)"
            [formField]="form.amounts[$index].amount"
          />
        } @empty {
          <app-nothing-here text="No Deductions for selected Batch." />
        }
      </div>
    </app-form-dialog>
  `,
})
export class OneTimeDeductions {
  readonly employee = input.required<TimesheetRow>();
  /** Only a manual check may take the deductions of a pay period in place of amounts. */
  readonly isManual = input(false);

  protected readonly types = typeOptions;
  protected readonly periods = periodOptions;
  protected readonly decimalsOf = decimalsOf;
  /**
   * The signal is read once, so the list can't change while the dialog is open. The form, the
   * template and `submit` all match `amounts[i]` with the code at index i.
   */
  protected readonly deductionCodes = inject(TimesheetColumns).deductionCodes();
  /**
   * A linked signal takes its start values from the employee and can still be written by the
   * fields. It computes them only when first read, which matters because a required input can't be
   * read while the class is being constructed. If the input changes, the values start afresh. The
   * lower limit below applies once a field is dirty: an untouched -7.5 passes, a typed -5 doesn't.
   */
  protected readonly form = form(
    linkedSignal(() => ({
      type: this.employee().selectedDeductionType,
      period: this.employee().selectedDeductionPeriodValue.id,
      amounts: this.deductionCodes.map(({ columnMapping }) => ({
        amount: this.employee()[columnMapping] as number | null,
      })),
    })),
    ({ type, period, amounts }) => {
      // Exactly one of the two is enabled at a time: the period is off with "Manual", the amounts
      // are off with anything else.
      disabled(period, { when: ({ valueOf }) => valueOf(type) === 'Manual' });
      // Disabling leaves the values in the model, so they return with "Manual" and are also part
      // of what `submit` reads.
      disabled(amounts, { when: ({ valueOf }) => valueOf(type) !== 'Manual' });
      // What came with a minus sign stops nothing, and goes back with it.
      applyEach(amounts, ({ amount }) =>
        min(amount, ({ state }) => (state.dirty() ? 0 : undefined)),
      );
    },
  );

  /**
   * An arrow function, because the template hands it to the form dialog as a value and it still
   * needs `this`. It returns an observable, the form in which `save` expects its result, although
   * there is nothing to wait for.
   */
  protected readonly submit = () => {
    // Read once at submission, so the returned function keeps these values whenever it is applied.
    const { type, period, amounts } = this.form().value();
    // Builds on the row passed in, so other fields of that row keep their present values. The
    // codes are applied one after another, each to the result of the last, and an emptied field
    // counts as 0. The period is found by its id less one, so id 1 takes the first entry: ids must
    // count up from 1 in the order of the list.
    return of((row: TimesheetRow) =>
      this.deductionCodes.reduce(
        (row, code, index) => withDeduction(row, code, amounts[index].amount ?? 0),
        {
          ...row,
          selectedDeductionType: type,
          selectedDeductionPeriodValue: deductionPeriods[period - 1],
        },
      ),
    );
  };
}
