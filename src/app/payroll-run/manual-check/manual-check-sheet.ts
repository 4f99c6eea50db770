import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { isSame } from '../../core/back-office/is-same';
import { saver } from '../../core/back-office/save';
import { DateFormatter } from '../../core/dates/date-formatter';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import { ReportYears } from '../../core/dates/report-years';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import type { Roster } from '../run-state/batches';
import { lacksPayCode, paidLines } from '../run-state/job-cost-lines';
import { manualRoster } from '../run-state/manual-check';
import { ManualCheckState } from '../run-state/manual-check-state';
import type { RosterStep } from '../run-state/payroll-service';
import { deductionsOf, getPayPeriodList, type TimesheetRow } from '../run-state/timesheet';
import type { OpenedRoster } from '../run-state/timesheet-columns';
import type { RowChange } from '../sheet/roster-edits';
import { RosterSheet } from '../sheet/roster-sheet';
import { convertJobCostDataStructure, manualCheckPayEntry } from '../sheet/save-entries';
import { showStatus } from '../sheet/status-list';
import { merge } from '../sheet/versions';

/**
 * The sheet of a manual check, with one row. The back office keeps nothing of it before it is recorded,
 * only calculates it. So the row is kept here at every change, and outlives a reload.
 */
@Injectable()
export class ManualCheckSheet extends RosterSheet {
  private readonly manualCheck = inject(ManualCheckState);
  private readonly clientId = inject(AuthService).getClientID();
  private readonly dateFormatter = inject(DateFormatter);
  private readonly reportYears = inject(ReportYears);

  private readonly calculating = saver();

  override readonly title = computed(() => {
    const { employees, frequency } = this.roster();
    return employees.length ? `${employees[0].employeeName} - ${frequency}` : 'Manual Check';
  });

  private readonly dates = computed(() => ({
    manualCheckDate: this.dateFormatter.format(this.manualCheck.selectedManualCheckDate()),
    periodStartDate: this.dateFormatter.format(this.manualCheck.selectedPeriodStartDate()),
    periodEndDate: this.dateFormatter.format(this.manualCheck.selectedPeriodEndDate()),
  }));
  /** The first step has a field for it. */
  override readonly checkDate = computed(() =>
    this.step() === 1
      ? ''
      : new FormatDatePipe().transform(this.manualCheck.selectedManualCheckDate()),
  );
  /** Also while a day is missing */
  readonly invalidDates = computed(() => {
    const { selectedPeriodStartDate, selectedPeriodEndDate } = this.manualCheck;
    return this.reportYears.compareNgDates(selectedPeriodStartDate(), selectedPeriodEndDate()) > 0;
  });
  private readonly payPeriods = computed(() => {
    const { periodStartDate, periodEndDate } = this.dates();
    return this.invalidDates() ? [] : getPayPeriodList(periodStartDate, periodEndDate);
  });
  /** Hours are charged to the days of the check's own period, at first to the last one. */
  override readonly rows = computed((): TimesheetRow[] =>
    this.roster().employees.map((row) => withPeriod(row, this.payPeriods())),
  );
  /** A check that was left a while ago: its employee may have got a raise since. */
  readonly isReopening = signal(false);
  /** Something would be lost with the check. */
  readonly hasEntries = computed(() =>
    this.rows().some(
      (row) =>
        lacksPayCode(row) || [...valuesOf(row, 'pc_'), ...valuesOf(row, 'dc_')].some(Boolean),
    ),
  );

  constructor() {
    super();
    askBeforeLeaving(this.hasEntries);
    if (this.roster().employees.length) this.reopen();
  }

  private async reopen(): Promise<void> {
    this.isReopening.set(true);
    // Nobody knows whether the figures still hold: the next step has them calculated again.
    if (await this.readAgain()) this.manualCheck.forgetCalculation();
    this.isReopening.set(false);
  }

  override edit(id: string, change: RowChange): void {
    const [row] = this.rows();
    if (row?.id === id) this.store({ ...this.roster(), employees: [change(row)] });
  }

  setDate(
    date: 'selectedManualCheckDate' | 'selectedPeriodStartDate' | 'selectedPeriodEndDate',
    day: NgbDateStruct | null,
  ): void {
    this.manualCheck[date].set(day);
    this.manualCheck.forgetCalculation();
  }

  /** Starts with what the back office knows of an employee. */
  getManualCheckData(opened: OpenedRoster): void {
    const roster = this.timesheetColumns.take(manualRoster(), opened);
    this.timesheetColumns.resetDefaults();
    this.store({ ...roster, readRow: roster.employees[0] });
  }

  /** Puts what is known of the employee by now below what was typed. Answers why that can't be had. */
  private async readAgain(): Promise<string | undefined> {
    const { rows, refusal } = await this.payrollService.storedRows(this.roster());
    const [typed] = this.rows();
    if (this.destroyRef.destroyed || !typed) return undefined;
    const row = rows?.find(({ id }) => id === typed.id);
    if (!row) return refusal?.text ?? (rows && defaultText);
    const { employeeName, selectedDeductionType, selectedDeductionPeriodValue } = typed;
    const readRow = { ...row, employeeName };
    const [read, stored] = [this.roster().readRow ?? readRow, readRow].map((row) =>
      withPeriod(row, this.payPeriods()),
    );
    if (isSame(read, stored)) return undefined;
    const { row: merged } = merge({ read, typed, stored }, this.rules());
    const employee = { ...merged, selectedDeductionType, selectedDeductionPeriodValue };
    this.store({ ...this.roster(), readRow, employees: [employee] });
    if (this.opened().length) this.askRates(typed.id);
    return undefined;
  }

  dropEmployee(): void {
    this.opened.set([]);
    this.entries.forgetCleared();
    this.store(manualRoster());
  }

  /** The figures hold for what they were calculated from. */
  private store(roster: Roster): void {
    this.manualCheck.forgetCalculation();
    this.payrollService.setRoster(roster);
    this.payrollService.rosterInfo.set(roster);
  }

  /** Back one goes with whatever was entered: it may be what has to be corrected. */
  protected override async canLeaveFor(step: RosterStep): Promise<boolean> {
    return step < this.step() || this.setManualCheckData();
  }

  /** Answers whether the check can go on. What was calculated once isn't calculated again. */
  private async setManualCheckData(): Promise<boolean> {
    if (this.entries.leadToUnreadable()) return false;
    const reason = this.rows().length ? await this.readAgain() : undefined;
    if (reason) await showStatus(this.dialog, reason);
    if (reason || this.destroyRef.destroyed) return false;
    if (this.manualCheck.manualCheckReviewSubmitData()) return true;
    if (!(await this.checks.arePassed(this.rows, () => this.isFaultless()))) return false;
    const [row] = this.rows();
    const dates = this.dates();
    const isFirstStep = this.step() === 1;
    const payEntry = isFirstStep ? convertJobCostDataStructure : manualCheckPayEntry;
    const isByPeriod = row.selectedDeductionType === 'Deduction Period';
    const calculation = this.requests.setPayrollSelectedManualCheckData({
      clientId: this.clientId,
      employeeId: row.id,
      detailPayEntry: payEntry(this.checks.rates.in(row), this.rules()),
      deductionPeriod: isByPeriod ? row.selectedDeductionPeriodValue.name : '',
      detailDeductionsEntry: isByPeriod ? [] : deductionsOf(row),
      ...dates,
    });
    // It stores nothing: a figure that comes too late interests nobody.
    const calculated = await this.calculating.send(
      calculation.pipe(takeUntilDestroyed(this.destroyRef)),
    );
    const isPutOff = calculated?.type === 'info';
    const report = calculated?.data.manualCheckRequestReport?.[0];
    if (report && !isPutOff) {
      this.manualCheck.getManualAndReviewSubmit(report, dates);
      return true;
    }
    const message = this.calculating.message();
    const isUnclear = (calculated && !isPutOff) || message?.outcome === 'unanswered';
    await showStatus(this.dialog, isUnclear ? defaultText : message?.text);
    // Deductions can be entered without figures; a check can't be recorded without them.
    return isFirstStep && isPutOff;
  }

  private isFaultless(): boolean {
    const fault = this.faultOf(this.rows().at(0));
    if (fault) this.dialog.confirm({ message: fault, buttons: ['Ok'] });
    return !fault;
  }

  /** Thanks for a recorded check. Nothing of it is left that could be recorded again. */
  async thank(text: string): Promise<void> {
    const { batchNumber, rosters } = this.payrollService.addManualBatch();
    this.manualCheck.manualCheckSuccessMessage.set(text);
    this.payrollService.setCurrentStep(batchNumber, rosters[0].id, 4);
    await this.open(4, { replaceUrl: true });
  }

  private faultOf(row: TimesheetRow | undefined): string {
    if (!row) return 'Please choose an employee.';
    if (!valuesOf(row, 'pc_').some((value) => value > 0)) {
      return 'Please enter at least one paycode timesheet hours to generate Manual check.';
    }
    const faults = this.isCheckStartEndDatesAreEmpty();
    if (faults.length) return `Please validate ${faults.join(', ')}.`;
    const stray = paidLines(row).find(({ chargeDate }) => !row.payPeriods.includes(chargeDate));
    return stray
      ? `${stray.chargeDate} is outside the pay period. Please choose another date for that line.`
      : '';
  }

  private isCheckStartEndDatesAreEmpty(): string[] {
    const { manualCheckDate, periodStartDate, periodEndDate } = this.dates();
    const missing = [
      !manualCheckDate && 'check date',
      !periodStartDate && 'period start date',
      !periodEndDate && 'period end date',
    ].filter((name) => name !== false);
    if (missing.length || !this.invalidDates()) return missing;
    return [
      'period start date, period end date (Period end date cannot be prior to Period start date)',
    ];
  }
}

/** Hours follow the period, unless they belong to another of its days, or to one that the user chose. */
function withPeriod(row: TimesheetRow, payPeriods: string[]): TimesheetRow {
  const lastDay = payPeriods.at(-1);
  if (!lastDay) return { ...row, payPeriods };
  const follows = ({ chargeDate }: { chargeDate: string }) =>
    chargeDate !== lastDay &&
    (chargeDate === row.defaultChargeDate || !payPeriods.includes(chargeDate));
  return {
    ...row,
    payPeriods,
    defaultChargeDate: lastDay,
    defaultTimeSheetValues: row.defaultTimeSheetValues.map((entry) =>
      follows(entry) ? { ...entry, chargeDate: lastDay } : entry,
    ),
    jobCostDetails: row.jobCostDetails.map((line) =>
      follows(line) && !line.isDayChosen ? { ...line, chargeDate: lastDay, isRateDue: true } : line,
    ),
  };
}

function valuesOf(row: TimesheetRow, kind: 'pc_' | 'dc_'): number[] {
  return Object.entries(row)
    .filter(([field]) => field.startsWith(kind))
    .map(([, value]) => value as number);
}
