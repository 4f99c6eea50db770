/*
 * A dialog in two steps: it asks for a pay code, date, value and employment type, then shows what
 * that would do to each employee. The form is the source of it all, and the fill, the employees,
 * the columns and the total are computed from it. preview lets only a valid form through to step
 * 2, where selected holds the rows to be filled, and confirm closes the dialog with both. Nothing
 * is saved here; that is left to whoever opened it.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { disabled, form, FormField, min, required, submit, validate } from '@angular/forms/signals';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { NumberField } from '../../core/ui/field/number-field';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { textOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { Unread } from '../../core/ui/unread';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { payGroupsOf, type Roster } from '../run-state/batches';
import {
  decimalsOf,
  getPayPeriodList,
  type PayCodeColumn,
  type TimesheetRow,
} from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { kindOf, sum } from '../run-state/totals';
import { afterAutoFill, type AutoFill } from '../sheet/save-entries';

/**
 * The answer of the dialog. The employees are the very row objects of the roster that was passed
 * in, not copies.
 */
export interface ConfirmedAutoFill {
  fill: AutoFill;
  employees: TimesheetRow[];
}

/**
 * The keys are also the values of the form's employmentType. F and P look at the type of
 * employment, S and H at the pay method, so the same employee can be found under one of each pair.
 */
const employmentTypes: Record<string, { text: string; has: (row: TimesheetRow) => boolean }> = {
  all: { text: 'All', has: () => true },
  F: { text: 'Full time only', has: ({ employeeTypeCode }) => employeeTypeCode === 'F' },
  P: { text: 'Part time only', has: ({ employeeTypeCode }) => employeeTypeCode === 'P' },
  S: { text: 'Salary only', has: ({ employeePayMethod }) => employeePayMethod === 'S' },
  H: { text: 'Hourly only', has: ({ employeePayMethod }) => employeePayMethod === 'H' },
};

/** Asks what to put into which employees' timesheets, and shows them first. Closes with the answer. */
@Component({
  selector: 'app-payroll-run-autopay-modal',
  imports: [
    DataGrid,
    DecimalPipe,
    DialogFrame,
    FormField,
    NumberField,
    ReadOnlyField,
    SelectBox,
    Unread,
  ],
  templateUrl: './autopay-modal.html',
})
export class AutopayModal {
  /**
   * Read once, so later changes of the pay codes don't reach an open dialog. It must stand above
   * the options and the form, which use it while the fields are being initialized.
   */
  private readonly payCodes = inject(TimesheetColumns).payCodes();
  protected readonly dialog = inject<DialogHandle<ConfirmedAutoFill>>(DialogHandle);

  /** As the back office holds it */
  readonly roster = input.required<Roster>();

  protected readonly step = signal<1 | 2>(1);
  protected readonly payCodeOptions = this.optionsOf('Hourly', 'Fixed');
  protected readonly hourlyOptions = this.optionsOf('Hourly');
  protected readonly payGroup = computed(() => payGroupsOf(this.roster()));
  protected readonly days = computed(() => {
    const { periodStartDate, periodEndDate } = this.roster();
    return textOptions(getPayPeriodList(periodStartDate, periodEndDate));
  });
  protected readonly employmentTypes = Object.entries(employmentTypes).map(([value, { text }]) => ({
    value,
    text,
  }));

  /**
   * The code to subtract from starts as the first hourly one, so that ticking the box is enough;
   * without hourly codes it is null. startAgain goes back to these values.
   */
  private readonly start = {
    payCode: null as string | null,
    payPeriod: null as string | null,
    value: null as number | null,
    employmentType: null as string | null,
    subtractFromDefault: false,
    subtractPaycode: this.hourlyOptions[0]?.value ?? null,
  };
  protected readonly form = form(signal(this.start), (fill) => {
    required(fill.payCode);
    required(fill.payPeriod);
    // What the value means, and its decimals, depend on the pay code, so that has to be chosen
    // first.
    disabled(fill.value, { when: ({ valueOf }) => !valueOf(fill.payCode) });
    required(fill.value);
    // For required, 0 is a value like any other, so it needs a rule of its own.
    validate(fill.value, ({ value }) =>
      value() === 0 ? { kind: 'zero', message: 'Enter a value other than 0.' } : undefined,
    );
    // A negative value is allowed unless the hours are taken off another code: -2 passes with the
    // box unticked and fails with it ticked. Undefined means that there is no minimum.
    min(fill.value, ({ valueOf }) => (valueOf(fill.subtractFromDefault) ? 0 : undefined));
    required(fill.employmentType);
    // Before a pay code is chosen columnOf gives undefined, which disables the box as well.
    disabled(fill.subtractFromDefault, {
      when: ({ valueOf }) => this.columnOf(valueOf(fill.payCode))?.type !== 'Hourly',
    });
    required(fill.subtractPaycode, { when: ({ valueOf }) => valueOf(fill.subtractFromDefault) });
  });

  /**
   * The ! hold only once the form is valid, which is so in step 2. Before that payCode may be
   * undefined, and columns, which reads its name, would throw. With the box unticked
   * subtractPaycode is left out, although the form still holds a code.
   */
  protected readonly fill = computed((): AutoFill => {
    const { payCode, payPeriod, value, subtractFromDefault, subtractPaycode } = this.form().value();
    return {
      payCode: this.columnOf(payCode)!,
      payPeriod: payPeriod!,
      value: value!,
      subtractPaycode: subtractFromDefault ? this.columnOf(subtractPaycode) : undefined,
    };
  });
  /**
   * More than a caption: columns compares it with "Amount" to choose between currency and plain
   * numbers, so a new wording has to be changed there too.
   */
  protected readonly valueLabel = computed(() => {
    const payCode = this.columnOf(this.form.payCode().value());
    if (!payCode) return 'Hours or Amount';
    if (payCode.type === 'Hourly') return 'Hours';
    return kindOf(payCode) === 'units' ? 'Units' : 'Amount';
  });

  protected readonly decimals = computed(() => {
    const payCode = this.columnOf(this.form.payCode().value());
    return payCode ? decimalsOf(payCode) : 2;
  });

  /** Those of the chosen employment type */
  protected readonly employees = computed(() => {
    // No employees until a type is chosen, which also keeps the selection empty and the total at
    // 0.
    const type = this.form.employmentType().value();
    return type ? this.roster().employees.filter(employmentTypes[type].has) : [];
  });
  /**
   * Starts with all employees of the type and can then be changed. When the employees change, it
   * starts over with all of them, so no row of another type stays selected.
   */
  protected readonly selected = linkedSignal<readonly TimesheetRow[]>(() => this.employees());
  protected readonly columns = computed((): GridColumn<TimesheetRow>[] => {
    const { payCode, subtractPaycode, value } = this.fill();
    const format = this.valueLabel() === 'Amount' ? 'currency' : 'fixedPoint';
    const amount = { format, decimals: this.decimals(), width: 90 } as const;
    // May be called only when there is a code to subtract from; the two columns that use it are
    // hidden otherwise.
    const before = (row: TimesheetRow) => row[subtractPaycode!.columnMapping];
    const name = subtractPaycode?.name;
    const visible = !!subtractPaycode;
    return [
      { field: 'employeeName', caption: 'Employee', width: 180, pinned: true },
      { id: 'value', caption: payCode.name, value: () => value, ...amount },
      { id: 'before', caption: `${name} before`, value: before, ...amount, visible },
      {
        id: 'after',
        caption: `${name} after`,
        value: (row) => afterAutoFill(before(row), value),
        ...amount,
        visible,
      },
    ];
  });
  /**
   * Each selected row gets the same value, so 2 rows with 8 hours make 16.
   */
  protected readonly total = computed(() => sum(this.selected().map(() => this.fill().value)));

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
  }

  private columnOf(payCode: string | null): PayCodeColumn | undefined {
    return this.payCodes.find(({ code }) => code === payCode);
  }

  /**
   * The groups come in the order of the arguments, and within a group the pay codes keep their own
   * order. So all hourly codes stand before the fixed ones.
   */
  private optionsOf(...types: PayCodeColumn['type'][]) {
    return types.flatMap((type) =>
      this.payCodes
        .filter((payCode) => payCode.type === type)
        .map(({ code, name }) => ({ value: code, text: name, group: type })),
    );
  }

  /** Amounts can't be taken from hours. */
  protected payCodePicked(payCode: string): void {
    // Disabling the box doesn't untick it. Without this the tick would stay, out of the user's
    // reach, and fill would still subtract.
    if (this.columnOf(payCode)?.type !== 'Hourly') {
      this.form.subtractFromDefault().value.set(false);
    }
  }

  protected preview(): void {
    // The action runs only if the form is valid, and fill relies on that in step 2. Otherwise the
    // focus goes to the field of the first error.
    submit(this.form, {
      action: async () => this.step.set(2),
      onInvalid: () => this.form().errorSummary()[0]?.fieldTree().focusBoundControl(),
    });
  }

  protected startAgain(): void {
    // This also clears dirty, so leaving asks nothing until something is entered again. With the
    // employment type back at null, the employees and the selection are empty too.
    this.form().reset(this.start);
    this.step.set(1);
  }

  protected confirm(): void {
    // Filtering the employees keeps them in the order of the roster, whatever order they were
    // selected in. The Set compares by identity, so the selection must hold the same row objects.
    const selected = new Set(this.selected());
    this.dialog.close({
      fill: this.fill(),
      employees: this.employees().filter((row) => selected.has(row)),
    });
  }
}
