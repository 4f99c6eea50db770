import { computed, inject, Service, type WritableSignal } from '@angular/core';
import { Subscription, takeUntil } from 'rxjs';
import {
  DisplayAlertMessageService,
  type MessageType,
} from '../../core/messages/display-alert-message-service';
import { KeepAlive } from '../../core/session/keep-alive';
import { blankRoster, type PayGroup, type PayrollBatch, type Roster } from './batches';
import type { LayoutPayCode } from './layout-pay-codes';
import { manualRoster } from './manual-check';
import { ManualCheckState } from './manual-check-state';
import { ofCompany, sessionCopy, type SessionCopy } from '../../core/session/memory';
import type { RosterReply } from './payroll-requests';
import {
  deductionPeriods,
  deductionTypes,
  getAllocColumns,
  getPayPeriodList,
  isShownIn,
  priorityIn,
  timesheetFrom,
  viewOf,
  type AllocationCode,
  type AvailablePayCode,
  type BatchPayGroup,
  type DeductionCodeColumn,
  type JobCode,
  type PayCodeColumn,
  type PayCodeView,
  type ProjectCode,
  type TimesheetRow,
} from './timesheet';
import {
  calculateTotals,
  getTotalDeductions,
  getTotalHoursCalculation,
  hoursWorked,
  type EquivalentHours,
} from './totals';

/** 1 hours and earnings, 2 deductions, 3 review and submit, 4 confirmation */
export type RosterStep = 1 | 2 | 3 | 4;

const stepRoutes: Record<RosterStep, string> = {
  1: 'hours-earnings',
  2: 'deductions',
  3: 'review-submit',
  4: 'confirmation',
};

/** A roster whose timesheet was cleared: the next step that opens reads it again. */
export interface ClearedRoster {
  client: string | null;
  id: string;
  batchNumber: string;
}

/** The columns of one type, as dialogs offer them. */
export interface CodeGroup<Column> {
  key: string;
  items: Column[];
  sortOrder: number;
}

/**
 * The payroll run of the signed-in client user: the batches that the batch list has loaded, the open
 * roster, and the step that each roster has reached. All screens of a run share it.
 *
 *     const roster = this.payrollService.takeRoster(selected, reply);   // rows and columns are in
 *     this.payrollService.setRoster({ ...roster, employees: saved });   // after a save
 *
 * The `get…List` operations also copy their list to session storage, or restore it after a reload:
 * call them when a screen opens, and read the signals in templates.
 */
@Service()
export class PayrollService extends ManualCheckState {
  private readonly keepAlive = inject(KeepAlive);

  readonly batches = ofCompany<PayrollBatch[]>([]);
  readonly availableInprogressBatches = ofCompany<PayrollBatch[]>([]);
  readonly layOutPaycodes = ofCompany<LayoutPayCode[]>([]);
  readonly currentSteps = ofCompany<Record<string, Record<string, RosterStep>>>({});

  // The open roster
  readonly payCodes = ofCompany<PayCodeColumn[]>([]);
  readonly deductionCodes = ofCompany<DeductionCodeColumn[]>([]);
  readonly payCodesDefaults = ofCompany<AvailablePayCode[]>([]);
  readonly userViewPayCodes = ofCompany<PayCodeView[]>([]);
  readonly defaultUserViewPayCodes = ofCompany<PayCodeView[]>([]);
  readonly detailAllocColumns = ofCompany<string[]>([]);
  private readonly payCodeView = computed(() =>
    viewOf(this.userViewPayCodes(), this.defaultUserViewPayCodes()),
  );
  readonly batchPayGroups = ofCompany<BatchPayGroup[]>([]);
  private readonly payCodesCopy = sessionCopy<PayCodeColumn[]>('paycodes');
  private readonly deductionCodesCopy = sessionCopy<DeductionCodeColumn[]>('deductions');
  private readonly userViewCopy = sessionCopy<PayCodeView[]>('userViewPayCodes');
  private readonly defaultViewCopy = sessionCopy<PayCodeView[]>('defaultUserViewPayCodes');
  private readonly rosterCopy = sessionCopy<Roster>('rosterInfo');

  readonly isClearTimesheetReviewSubmit = ofCompany<ClearedRoster[]>([]);
  readonly clearTimeSheetPopup = ofCompany(false);
  readonly isLoadingClearTimeSheet = ofCompany(false);

  // The client's codes
  readonly divisions = ofCompany<AllocationCode[]>([]);
  readonly departments = ofCompany<AllocationCode[]>([]);
  readonly locations = ofCompany<AllocationCode[]>([]);
  readonly shifts = ofCompany<AllocationCode[]>([]);
  readonly projects = ofCompany<ProjectCode[]>([]);
  readonly jobCodes = ofCompany<JobCode[]>([]);
  readonly equivalentHoursWorked = ofCompany<EquivalentHours[]>([]);
  private codesRequest?: Subscription;
  private equivalentHoursRequest?: Subscription;

  readonly deductionPeriodValues = deductionPeriods;
  readonly deductionTypes = deductionTypes;

  /** Message of the off-cycle form, whose Confirm button rests while a batch is created. */
  readonly displayOffCycleModalAlertMessage = new DisplayAlertMessageService();
  readonly disabledOffCycleModalConfirmBtn = ofCompany(false);

  constructor() {
    super();
    // A reload on a step; the batch list asks for the codes itself.
    if (location.pathname.includes('/client/payroll/run/')) {
      this.initDivDepJobLocShiftPrj();
      this.initEquivalentHoursWorkedData();
    }
  }

  // --- Batches and rosters ----------------------------------------------------------------------

  getBatch(batchNumber: string): PayrollBatch | undefined {
    return this.batches().find((batch) => batch.batchNumber === batchNumber);
  }

  getBatchesList(): PayrollBatch[] {
    return this.batches();
  }

  getRoster(batchNumber: string, rosterId: string): Roster | undefined {
    return this.getBatch(batchNumber)?.rosters.find(({ id }) => id === rosterId);
  }

  /** Puts a changed roster in the place of its former version. */
  setRoster(roster: Roster): void {
    this.batches.update((batches) =>
      batches.map((batch) =>
        batch.batchNumber === roster.batchNumber
          ? { ...batch, rosters: batch.rosters.map((old) => (old.id === roster.id ? roster : old)) }
          : batch,
      ),
    );
  }

  /** Takes in the reply that opens a roster. Answers with the roster and its employees. */
  takeRoster(roster: Roster, reply: RosterReply): Roster {
    const { batchTimeSheetProfile: profiles, batchEmployeesTimeSheet } = reply;
    const [profile] = profiles;
    const ownProfile = profiles.find(({ batchNumber }) => batchNumber === roster.batchNumber);
    this.batchPayGroups.set(ownProfile?.batchPayGroups ?? []);
    this.payCodesDefaults.set(profile.clientAvailablePayCodes);
    this.userViewPayCodes.set(profile.userViewPayCodes);
    this.defaultUserViewPayCodes.set(profile.defaultUserViewPayCodes);
    this.detailAllocColumns.set(profile.clientDetailAllocColumns);
    this.isClearTimesheetReviewSubmit.set([]);

    const timesheet = timesheetFrom(
      roster,
      profile,
      this.batchPayGroups(),
      batchEmployeesTimeSheet,
    );
    this.payCodes.set(timesheet.payCodes);
    this.deductionCodes.set(timesheet.deductionCodes);
    this.payCodesCopy.remove();
    this.deductionCodesCopy.remove();
    const opened = {
      ...roster,
      employees: timesheet.employees,
      payRateShow: profile.showPayRates,
    };
    this.setRoster(opened);
    return opened;
  }

  /** The manual check's batch, blank; it is added to the batches once. */
  addManualBatch(): PayrollBatch {
    const batch = { batchNumber: 'Manual', isManual: true, rosters: [manualRoster()] };
    if (!this.getBatch('Manual')) this.batches.update((batches) => [...batches, batch]);
    return batch;
  }

  /** What the off-cycle form fills in; the empty batch number marks it as new. */
  addNewOffCycleRoster(): Roster {
    return blankRoster();
  }

  /** For the steps, which rebuild the roster from it after a reload. */
  setStorageRoasterInfo(roster: Roster): void {
    this.rosterCopy.write(roster);
  }

  getStorageRoasterInfo(): Roster | null {
    const roster = this.rosterCopy.read();
    // The copy holds the date as text.
    return roster && { ...roster, checkDate: roster.checkDate && new Date(roster.checkDate) };
  }

  setCurrentStep(batchNumber: string, rosterId: string, step: RosterStep): void {
    this.currentSteps.update((steps) => ({
      ...steps,
      [batchNumber]: { ...steps[batchNumber], [rosterId]: step },
    }));
  }

  /** Route of the step that a roster has reached; of the manual check without batch and roster. */
  getCurrentStep(batchNumber: string, rosterId: string): string {
    const step = this.currentSteps()[batchNumber]?.[rosterId] ?? 1;
    const route = ['batch', batchNumber, 'roster', rosterId, stepRoutes[step]];
    return `/client/payroll/run/${route.filter(Boolean).join('/')}`;
  }

  // --- Columns of the open roster ---------------------------------------------------------------

  getPayCodeList(): PayCodeColumn[] {
    return restoredOrCopied(this.payCodes, this.payCodesCopy);
  }

  getDeductionCodeList(): DeductionCodeColumn[] {
    return restoredOrCopied(this.deductionCodes, this.deductionCodesCopy);
  }

  getUserViewPayCodesList(): PayCodeView[] {
    return restoredOrCopied(this.userViewPayCodes, this.userViewCopy);
  }

  getDefaultUserViewPayCodesList(): PayCodeView[] {
    return restoredOrCopied(this.defaultUserViewPayCodes, this.defaultViewCopy);
  }

  /** Hourly ones first */
  getPayCodeTypes(): CodeGroup<PayCodeColumn>[] {
    return byType(this.getPayCodeList());
  }

  getDeductionCodeTypes(): CodeGroup<DeductionCodeColumn>[] {
    return byType(this.getDeductionCodeList());
  }

  getPayCodePriority(payCode: string): number {
    return priorityIn(this.payCodeView(), payCode);
  }

  isPayCodeUserDefault({ availPayCode }: Pick<AvailablePayCode, 'availPayCode'>): boolean {
    return isShownIn(this.payCodeView(), availPayCode);
  }

  isPayCodeClientDefault(payCode: string): boolean {
    return isShownIn(this.defaultUserViewPayCodes(), payCode);
  }

  readonly getAllocColumns = getAllocColumns;
  readonly getPayPeriodList = getPayPeriodList;

  /** The pay groups of the open batches */
  getPayGroupList(): PayGroup[] {
    const names = new Map<string, string>();
    for (const { payGroup, ...roster } of this.batches().flatMap(({ rosters }) => rosters)) {
      if (payGroup.code) names.set(payGroup.code, payGroup.name);
      roster.multiplePayGroupCodes.forEach((code, index) =>
        names.set(code, roster.multiplePayGroups[index]),
      );
    }
    return [...names].map(([code, name], index) => ({ id: index + 1, code, name }));
  }

  // --- Totals -----------------------------------------------------------------------------------

  readonly calculateTotals = calculateTotals;
  readonly getTotalHoursCalculation = getTotalHoursCalculation;
  readonly getTotalDeductions = getTotalDeductions;

  /** Hours worked of a pay code, from the row's value of it, a saved entry or a job-costing line. */
  getHoursWorkedData(
    row: TimesheetRow,
    payCode: PayCodeColumn,
    jobCode: Pick<JobCode, 'Code'>,
    source: `pc_${string}` | { hoursOrAmount: string } | { hours: number },
  ): number {
    const paid =
      typeof source === 'string'
        ? row[source]
        : 'hours' in source
          ? source.hours
          : source.hoursOrAmount;
    return hoursWorked(payCode, paid, jobCode.Code, this.equivalentHoursWorked());
  }

  // --- The client's codes -----------------------------------------------------------------------

  initDivDepJobLocShiftPrj(): void {
    this.codesRequest?.unsubscribe();
    for (const codes of [this.divisions, this.departments, this.locations, this.shifts]) {
      codes.set([]);
    }
    this.projects.set([]);
    this.jobCodes.set([]);
    this.codesRequest = this.getPayrollSelectedBatchEmployeeSectionData(
      this.authService.getToken(),
      ...Array<boolean>(12).fill(true),
    )
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody: codes } }) => {
          this.divisions.set(allocationCodes('division', codes.availableCompanyDivisions));
          this.departments.set(allocationCodes('department', codes.availableCompanyDepartments));
          this.locations.set(allocationCodes('location', codes.availableCompanyLocations));
          this.shifts.set(allocationCodes('shift', codes.availableCompanyShifts));
          this.projects.set(codes.availableCompanyProjects ?? []);
          this.jobCodes.set(
            (codes.availableCompanyJobCodes ?? []).map((job) => ({
              Code: job.jobCode,
              Title: job.jobCodeDescription,
            })),
          );
        },
        error: console.error,
      });
  }

  initEquivalentHoursWorkedData(): void {
    this.equivalentHoursRequest?.unsubscribe();
    this.equivalentHoursWorked.set([]);
    this.equivalentHoursRequest = this.clientAvailableCodesService
      .getEquivalentHoursWorked(this.authService.getToken())
      .pipe(takeUntil(this.authService.cachesDropped))
      .subscribe({
        next: ({ JSONOUT: { responseBody } }) => {
          if (responseBody.errorMessage) return;
          this.equivalentHoursWorked.set(responseBody.availableClientEquivalentHoursWorked ?? []);
        },
        error: console.error,
      });
  }

  initJobCostData(): void {
    this.employees.update((employees) =>
      employees.map((employee) => ({ ...employee, jobCostDetails: [] })),
    );
  }

  getDivisions(): AllocationCode[] {
    return this.divisions();
  }

  getDepartments(): AllocationCode[] {
    return this.departments();
  }

  getLocations(): AllocationCode[] {
    return this.locations();
  }

  getShifts(): AllocationCode[] {
    return this.shifts();
  }

  getProjects(): ProjectCode[] {
    return this.projects();
  }

  getJobCodes(): JobCode[] {
    return this.jobCodes();
  }

  // --- The off-cycle form and the import --------------------------------------------------------

  setOffCycleModalDisplayAlertMessage(show: boolean, type: MessageType, text?: string): void {
    this.displayOffCycleModalAlertMessage.setGlobalMessage(show, type, text);
  }

  resetOffCycleModalAlertDisplayMessage(): void {
    this.displayOffCycleModalAlertMessage.resetGlobalMessage();
  }

  /** Keeps the session alive while time data is imported. */
  continueExtensessionService(on: boolean): void {
    if (on) this.keepAlive.start('time import');
    else this.keepAlive.stop('time import');
  }
}

/** `{ divisionCode, divisionDescription }` and the like */
function allocationCodes<Name extends string>(
  name: Name,
  rows: Record<`${Name}Code` | `${Name}Description`, string>[] = [],
): AllocationCode[] {
  return rows.map((row) => ({
    ID: row[`${name}Code` as const],
    Text: row[`${name}Description` as const],
  }));
}

function byType<Column extends { type: string }>(columns: Column[]): CodeGroup<Column>[] {
  const types = [...new Set(columns.map(({ type }) => type))];
  return types
    .map((key) => ({
      key,
      items: columns.filter(({ type }) => type === key),
      sortOrder: { hourly: 1, fixed: 2 }[key.toLowerCase()] ?? 99,
    }))
    .sort((a, b) => a.sortOrder - b.sortOrder);
}

/** After a reload the list in memory is empty until its copy has been read. */
function restoredOrCopied<T>(list: WritableSignal<T[]>, copy: SessionCopy<T[]>): T[] {
  if (!list().length && isReloadedPage()) list.set(copy.read() ?? []);
  else copy.write(list());
  return list();
}

function isReloadedPage(): boolean {
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return navigation?.type === 'reload';
}
