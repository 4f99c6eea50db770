import {
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  OnInit,
  signal,
} from '@angular/core';
import { isSame } from '../../core/back-office/is-same';
import { NumberField } from '../../core/ui/field/number-field';
import { Icon } from '../../core/ui/icon/icon';
import { textOptions, withOwn } from '../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../core/ui/select-box/select-box';
import { ChargeCodes } from '../run-state/charge-codes';
import {
  addEmptyJobCostingRow,
  changeLine,
  recognised,
  removeJobCostingRow,
  shownRates,
  type JobCostLine,
} from '../run-state/job-cost-lines';
import { decimalsOf, type PayCodeColumn, type TimesheetRow } from '../run-state/timesheet';
import { RosterSheet } from '../sheet/roster-sheet';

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
  host: {
    '[class.narrow]': 'isNarrow()',
    // Its fields hand each key over: a save would take half a number along.
    '[inert]': 'sheet.isBusy()',
  },
})
export class JobCostEditor implements OnInit {
  private readonly codes = inject(ChargeCodes);
  protected readonly sheet = inject(RosterSheet);

  readonly row = input.required<TimesheetRow>();

  /** Empty lines that the user has added: nothing that could be saved. */
  private readonly added = signal(0);
  /** The user stays in a line, whatever becomes of the others. */
  protected readonly lines = linkedSignal<JobCostLine[], JobCostLine[]>({
    source: () => this.opened(this.row()).jobCostDetails,
    computation: (lines, before) => recognised(lines, before?.value ?? []),
  });

  /** The fields of a line don't fit side by side, and stand below their labels. */
  protected readonly isNarrow = signal(false);

  // Lists that say the same stay the same objects: a new one leads whoever looks through it back to its first match.
  protected readonly terms = computed(() => this.choicesOfTerms(), { equal: isSame });
  protected readonly places = computed(() => this.choicesOfPlaces(), { equal: isSame });

  /** When and for what the hours are paid; the rate may depend on it. */
  private choicesOfTerms(): Choice[] {
    const { isJobCode, isProject, isShift, payPeriods, jobCode, project, shift } = this.row();
    const { jobCodes, projects, shifts } = this.codes;
    const days = new Set([...payPeriods, ...this.lines().map(({ chargeDate }) => chargeDate)]);
    // An entry may lack its day.
    days.delete('');
    return this.shown([
      {
        field: 'chargeDate',
        label: 'Date',
        options: textOptions([...days]),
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
        options: withOwn(jobCodes(), jobCode.Code, jobCode.Title),
        isShown: isJobCode,
      },
      {
        field: 'payProjectCode',
        label: 'Project',
        options: withOwn(projects(), project.projectCode, project.projectDescription),
        isShown: isProject,
      },
      {
        field: 'payShiftCode',
        label: 'Shift',
        options: withOwn(shifts(), shift.ID, shift.Text),
        isShown: isShift,
      },
    ]);
  }

  private choicesOfPlaces(): Choice[] {
    const { isLocation, isDepartment, isDivision, location, department, division } = this.row();
    const { locations, departments, divisions } = this.codes;
    return this.shown([
      {
        field: 'payLocationCode',
        label: 'Location',
        options: withOwn(locations(), location.ID, location.Text),
        isShown: isLocation,
      },
      {
        field: 'payDepartmentCode',
        label: 'Department',
        options: withOwn(departments(), department.ID, department.Text),
        isShown: isDepartment,
      },
      {
        field: 'payDivisionCode',
        label: 'Division',
        options: withOwn(divisions(), division.ID, division.Text),
        isShown: isDivision,
      },
    ]);
  }

  /** What was saved stays on the list, though the company may have retired it since. */
  private shown(choices: Choice[]): Choice[] {
    const saved = this.row().defaultTimeSheetValues as object[] as Record<string, string>[];
    const textOf = (field: string) =>
      field === 'payCode' ? 'payCodeDescription' : field.replace('Code', 'Description');
    return choices
      .filter(({ isShown }) => isShown)
      .map(({ options, field, ...choice }) => ({
        ...choice,
        field,
        options: saved
          .reduce((offered, entry) => withOwn(offered, entry[field], entry[textOf(field)]), options)
          // Nobody could enter hours for it.
          .map((option) =>
            field === 'payCode' && this.isFormer(option.value)
              ? { ...option, disabled: true }
              : option,
          ),
      }));
  }

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let needed = 0;
    const observer = new ResizeObserver(() => {
      if (!this.isNarrow()) needed = host.scrollWidth;
      this.isNarrow.set(needed > host.clientWidth);
    });
    observer.observe(host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  ngOnInit(): void {
    this.askRates();
  }

  protected choose(line: JobCostLine, { field }: Choice, value: string): void {
    if (value === line[field]) return;
    this.change(line, { [field]: value });
    this.askRates();
  }

  protected change(line: JobCostLine, change: Partial<JobCostLine>): void {
    this.edit(line, (row, index) => changeLine(row, index, change, this.sheet.rules()));
  }

  protected remove(line: JobCostLine): void {
    this.edit(line, (row, index) => removeJobCostingRow(row, index, this.sheet.rules()));
  }

  protected addLine(): void {
    this.added.update((added) => added + 1);
  }

  /** By now the line may stand at another place, or be gone. */
  private edit({ id }: JobCostLine, change: (row: TimesheetRow, index: number) => TimesheetRow) {
    this.sheet.edit(this.row().id, (row) => {
      const opened = this.opened(row);
      const jobCostDetails = recognised(opened.jobCostDetails, this.lines());
      const index = jobCostDetails.findIndex((line) => line.id === id);
      return index < 0 ? row : change({ ...opened, jobCostDetails }, index);
    });
    this.added.set(0);
  }

  private opened(row: TimesheetRow): TimesheetRow {
    let opened = this.sheet.withLines(row);
    for (let line = 0; line < this.added(); line++) opened = addEmptyJobCostingRow(opened);
    return opened;
  }

  protected askRates(): void {
    this.sheet.askRates(this.row().id);
  }

  protected ratesOf(line: JobCostLine) {
    return shownRates(line, this.row(), this.sheet.rules().payCodes);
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

  /** The client no longer offers the pay code: nobody knows what other hours would count for. */
  protected isFormer(payCode: string): boolean {
    return !!payCode && !this.columnOf(payCode);
  }

  protected decimalsOf({ payCode }: JobCostLine): number {
    const column = this.columnOf(payCode);
    return column ? decimalsOf(column) : 2;
  }

  private columnOf(code: string): PayCodeColumn | undefined {
    return this.sheet.rules().payCodes.find((payCode) => payCode.code === code);
  }
}
