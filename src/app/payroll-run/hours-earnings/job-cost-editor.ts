import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { windowMatches } from '../../core/page/window-matches';
import { NumberField } from '../../core/ui/field/number-field';
import { Icon } from '../../core/ui/icon/icon';
import { SelectBox, type SelectOption } from '../../core/ui/select-box/select-box';
import { withOwn } from '../../employees/change-dialog/with-own';
import {
  addEmptyJobCostingRow,
  changeLine,
  openLines,
  removeJobCostingRow,
  usualRates,
  type JobCostLine,
} from '../run-state/job-cost-lines';
import type { PayRateQuestion } from '../run-state/payroll-requests';
import { PayrollService } from '../run-state/payroll-service';
import type { AllocationCode, PayCodeColumn, TimesheetRow } from '../run-state/timesheet';
import { RosterSheet } from '../steps/roster-sheet';

interface Choice {
  field: keyof JobCostLine;
  label: string;
  options: readonly SelectOption<string>[];
  isShown: boolean;
}

/** The lines of one employee: what was worked or earned on which day, in which job and place. */
@Component({
  selector: 'app-job-cost-editor',
  imports: [Icon, NumberField, SelectBox],
  templateUrl: './job-cost-editor.html',
  styleUrl: './job-cost-editor.scss',
})
export class JobCostEditor implements OnInit {
  private readonly payrollService = inject(PayrollService);
  private readonly sheet = inject(RosterSheet);

  readonly row = input.required<TimesheetRow>();

  /** Opening the lines, or adding an empty one, changes nothing that could be saved. */
  protected readonly draft = linkedSignal(() => openLines(this.row(), this.sheet.rules()));
  protected readonly lines = computed(() => this.draft().jobCostDetails);

  protected readonly isNarrow = windowMatches('(max-width: 767.98px)');

  /** When and for what the hours are paid; the rate may depend on it. */
  protected readonly terms = computed(() => {
    const { isJobCode, isProject, isShift, payPeriods } = this.row();
    const { jobCodes, projects, shifts } = this.payrollService.codes;
    const days = new Set([...payPeriods, ...this.lines().map(({ chargeDate }) => chargeDate)]);
    return this.shown([
      {
        field: 'chargeDate',
        label: 'Date',
        options: [...days].map((day) => ({ value: day, text: day })),
        isShown: true,
      },
      {
        field: 'payCode',
        label: 'Pay Code',
        options: [...this.sheet.rules().payCodes]
          .sort((a, b) => b.type.localeCompare(a.type))
          .map(({ code, name, type }) => ({ value: code, text: name, group: type })),
        isShown: true,
      },
      {
        field: 'positionCode',
        label: 'Job Code',
        options: jobCodes().map(({ Code, Title }) => ({ value: Code, text: Title })),
        isShown: isJobCode,
      },
      {
        field: 'payProjectCode',
        label: 'Project',
        options: projects().map((project) => ({
          value: project.projectCode,
          text: project.projectDescription,
        })),
        isShown: isProject,
      },
      { field: 'payShiftCode', label: 'Shift', options: options(shifts()), isShown: isShift },
    ]);
  });
  protected readonly places = computed(() => {
    const { isLocation, isDepartment, isDivision } = this.row();
    const { locations, departments, divisions } = this.payrollService.codes;
    return this.shown([
      {
        field: 'payLocationCode',
        label: 'Location',
        options: options(locations()),
        isShown: isLocation,
      },
      {
        field: 'payDepartmentCode',
        label: 'Department',
        options: options(departments()),
        isShown: isDepartment,
      },
      {
        field: 'payDivisionCode',
        label: 'Division',
        options: options(divisions()),
        isShown: isDivision,
      },
    ]);
  });

  /** What was saved stays on the list, though the company may have retired it since. */
  private shown(choices: Choice[]): Choice[] {
    const saved = this.row().defaultTimeSheetValues as object[] as Record<string, string>[];
    const textOf = (field: string) => field.replace('Code', 'Description');
    return choices
      .filter(({ isShown }) => isShown)
      .map(({ options, field, ...choice }) => ({
        ...choice,
        field,
        options: saved.reduce(
          (offered, entry) => withOwn(offered, entry[field], entry[textOf(field)]),
          options,
        ),
      }));
  }

  ngOnInit(): void {
    const saved = new Set(this.row().defaultTimeSheetValues.map(({ payCode }) => payCode));
    this.lines().forEach(({ payCode }, index) => {
      if (payCode && !saved.has(payCode)) this.askRate(index);
    });
  }

  protected choose(index: number, { field }: Choice, value: string): void {
    this.change(
      index,
      { [field]: value },
      this.terms().some((term) => term.field === field),
    );
  }

  protected change(index: number, change: Partial<JobCostLine>, isRated = false): void {
    this.take(changeLine(this.draft(), index, change, this.sheet.rules()));
    if (isRated) this.askRate(index);
  }

  protected remove(index: number): void {
    this.take(removeJobCostingRow(this.draft(), index, this.sheet.rules()));
  }

  private take(row: TimesheetRow): void {
    this.draft.set(row);
    this.sheet.edit(row, 'hours');
  }

  protected addLine(): void {
    this.draft.update(addEmptyJobCostingRow);
  }

  protected baseRate({ payCode, payRate }: JobCostLine): number | null {
    const column = this.columnOf(payCode);
    return payRate === undefined && column ? usualRates(column, this.row()).payRate : payRate!;
  }

  /** What the hours box of a line takes, by the kind of its pay code */
  protected kindOf({ payCode }: JobCostLine): { unit: string; title: string } {
    const column = this.columnOf(payCode);
    if (!column) return { unit: '', title: '' };
    const isPaidByHour = column.availPayReasonCode.toLowerCase() !== 'u';
    const method = column.availPayMethodCode.toLowerCase();
    if (isPaidByHour) return { unit: 'h', title: method === 'u' ? '' : 'Enter Hours Paid' };
    return method === 'f'
      ? { unit: '$', title: 'Enter $ Amount' }
      : { unit: 'units', title: 'Enter Units' };
  }

  private columnOf(code: string): PayCodeColumn | undefined {
    return this.sheet.rules().payCodes.find((payCode) => payCode.code === code);
  }

  /** Without an answer the line keeps the rates that it has. */
  protected askRate(index: number): void {
    const question = this.rateQuestion(index);
    if (!question) return;
    this.payrollService.requests.getTimeSheetPayRate(question).subscribe({
      next: ({ JSONOUT: { responseBody } }) => {
        const [rate] = responseBody.employeePayRate ?? [];
        // The line may have become another one meanwhile.
        if (!rate?.effectivePayRate) return;
        if (JSON.stringify(question) !== JSON.stringify(this.rateQuestion(index))) return;
        const rates = {
          effectivePayRate: Number(rate.effectivePayRate),
          disableBasePayRate: rate.disabledBasePayRate,
        };
        const row = changeLine(this.draft(), index, rates, this.sheet.rules());
        if (this.row().jobCostDetails.length) this.take(row);
        else this.draft.set(row);
      },
      error: console.error,
    });
  }

  private rateQuestion(index: number): PayRateQuestion | undefined {
    const { id, showPayrates } = this.row();
    const line = this.lines().at(index);
    if (!showPayrates || !line?.payCode || line.effectivePayRateOverrideFlag) return undefined;
    return {
      employeeId: id,
      chargeDate: line.chargeDate,
      payCode: line.payCode,
      jobCode: line.positionCode,
      projectCode: line.payProjectCode,
      shift: line.payShiftCode,
      department: line.payDepartmentCode,
      division: line.payDivisionCode,
      location: line.payLocationCode,
      rate: line.payRate ?? '',
    };
  }
}

function options(codes: AllocationCode[]): SelectOption<string>[] {
  return codes.map(({ ID, Text }) => ({ value: ID, text: Text }));
}
