import { inject, Service } from '@angular/core';
import { map } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import type { Sparse } from '../../core/back-office/filled';
import {
  bodyOf,
  informationAlone,
  informationRefuses,
  withoutInformation,
} from '../../core/back-office/reply';
import type { ClientCodes } from '../../core/lookups/client-codes';
import type { PendingBatchApproval } from '../../tasks/batch-approvals';
import { isOffCycle, type OpenBatchRow, type Roster } from './batches';
import type { AvailablePayCodeDetail } from './layout-pay-codes';
import type { ManualCheckDates, ManualCheckReport } from './manual-check';
import type { EmployeeReplyRow, PayCodeView, RosterProfile } from './timesheet';
import type { DeductionEntry, TimesheetEntry } from './totals';

/** The reply that opens a roster */
export interface RosterReply {
  batchTimeSheetProfile: RosterProfile[];
  batchEmployeesTimeSheet: EmployeeReplyRow[];
}

/** What a save sends of one employee. */
export interface SaveEntry {
  employeeId: string;
  detailTimeSheetEntry: SavedTimesheetEntry[];
  detailDeductionsEntry: DeductionEntry[];
}

/** An entry, or the sign that none is left. */
export type SavedTimesheetEntry =
  | Partial<Record<keyof TimesheetEntry, string | number | boolean>>
  | { deleteDetailTimeSheetEntry: true };

export interface BatchNote {
  noteNumber: string;
  /** The whole text; `NoteText` is what the list shows of it. */
  detailNoteText: string;
  NoteText: string;
  dateEntered: string;
  timeEntered: string;
  recordChecksum: string;
  batchCode: string;
  payGroup: string;
  batchId: string;
  batchBrk: string;
}

interface BatchNoteChange {
  batchNumber: string;
  /** 0 for a new note, whose number is empty */
  recordChecksum: string | 0;
  detailNoteText: string;
  noteNumber: string;
  batchCode: string;
  payGroup: string;
  batchBreak: string;
}

/** Timesheets of a batch; an empty code stands for all of them. */
export interface TimesheetSelection {
  batchNumber: string;
  breakTypeValueCode: string;
  payGroupCode: string;
}

/** Where notes belong: without frequency and break to the whole batch. */
type NotesPlace = Pick<Roster, 'batchNumber' | 'frequency' | 'breakTypeValueCode'>;

export interface OffCycleBatchRequest {
  batchNumber: string;
  description: string;
  checkDate: string;
  periodStartDate: string;
  periodEndDate: string;
  /** A letter */
  frequency: string;
  /** Joined by "," */
  employeeIds: string;
}

export interface OffCycleBatchReply {
  OffCycleBatchCreationStatus?: { batchNumber: string }[];
}

/** What the rate of an hour or a unit depends on. */
export interface PayRateQuestion {
  employeeId: string;
  chargeDate: string;
  payCode: string;
  jobCode: string;
  projectCode: string;
  shift: string;
  department: string;
  division: string;
  location: string;
  rate: string | number;
}

export const noPayRate = {
  /** Empty when the usual one holds */
  effectivePayRate: '',
  disabledBasePayRate: false,
};

export type PayRate = typeof noPayRate;

/** What the back office knows of an employee who gets a manual check. */
interface ManualCheckTimesheet {
  employeeTimeSheet: EmployeeReplyRow[];
  clientTimeSheetProfile: RosterProfile[];
}

interface ManualCheckRequest extends ManualCheckDates {
  clientId: string | null;
  employeeId: string;
  detailPayEntry: SavedTimesheetEntry[];
  /** "1" to "5"; empty when the deductions are entered by hand */
  deductionPeriod: string;
  detailDeductionsEntry: DeductionEntry[];
}

type RosterPlace = Pick<Roster, 'batchNumber' | 'payGroup' | 'breakTypeValueCode' | 'payrollType'>;

const sections = [
  'department',
  'division',
  'location',
  'project',
  'shift',
  'states',
  'employeeStatus',
  'monthCodes',
  'employeeType',
  'reviewType',
  'clientYears',
  'jobCodes',
];

/** The back-office calls of a payroll run. Dates are "MM/DD/YYYY". */
@Service()
export class PayrollRequests {
  private readonly backOffice = inject(BackOffice);

  // --- Batches ----------------------------------------------------------------------------------

  getPayrollBatchListData() {
    return this.backOffice.envelope<{ openTimesheetBatches: OpenBatchRow[] }>(
      'clientPayrollGetOpenBatches',
      {},
    );
  }

  getInprogressBatchListData() {
    return this.backOffice.envelope<{ inprogressTimesheetBatches: OpenBatchRow[] }>(
      'clientPayrollGetBatchesInProgress',
      {},
    );
  }

  /** Takes the rows as they came. */
  getPayrollApprovalListData(openTimesheetBatches: Sparse<OpenBatchRow>[]) {
    return this.backOffice.envelope<{ pendingBatchApprovals: PendingBatchApproval[] }>(
      'clientPayrollGetPendingApprovals',
      { openTimesheetBatches },
    );
  }

  getPayrollClientAvailablePayCodes() {
    return this.backOffice.envelope<{ availablePayCodesDetail: AvailablePayCodeDetail[] }>(
      'clientPayrollGetAvailablePayCodes',
      {},
    );
  }

  setPayrollOffsetBatch(batch: OffCycleBatchRequest) {
    return this.backOffice
      .envelope<OffCycleBatchReply>('clientPayrollSetOffCycleBatch', batch)
      .pipe(map(informationRefuses));
  }

  // --- Rosters ----------------------------------------------------------------------------------

  getPayrollSelectedBatchEmployeeData(roster: RosterPlace) {
    return this.backOffice.envelope<RosterReply>(
      'clientPayrollGetEmployeesSelectedBatch',
      rosterCodes(roster),
    );
  }

  /** Without employees it stores the choice of columns alone: that no hours were changed is no news then. */
  setPayrollSelectedBatchEmployeeData(timesheet: {
    batchNumber: string;
    batchEmployeesTimeSheet: SaveEntry[];
    /** Those that the user hasn't changed, as they came */
    userViewPayCodes?: Sparse<PayCodeView>[];
  }) {
    const hasHours = timesheet.batchEmployeesTimeSheet.length > 0;
    return this.backOffice
      .envelope('clientPayrollSetTimeSheet', timesheet)
      .pipe(map((reply) => (hasHours ? informationRefuses(reply) : withoutInformation(reply))));
  }

  /** A pay group "CLEARALL" clears those of all pay groups. */
  getPayrollClearBatchListData(roster: RosterPlace) {
    return this.backOffice
      .envelope('clientPayrollGetClearBatchList', {
        ...rosterCodes(roster),
        manualBatch: isOffCycle(roster),
      })
      .pipe(map(informationRefuses));
  }

  getTimeSheetPayRate(question: PayRateQuestion) {
    return this.backOffice.envelope<{ employeePayRate: PayRate[] }>(
      'clientPayrollGetPayRate',
      question,
    );
  }

  /** All code lists of the client that it offers */
  getPayrollSelectedBatchEmployeeSectionData() {
    return this.backOffice.envelope<ClientCodes>(
      'clientPayrollGetEmployeesSelectedBatchSections',
      Object.fromEntries(sections.map((section) => [section, true])),
    );
  }

  // --- Notes ------------------------------------------------------------------------------------

  getPayrollSelectedBatchNotesData(place: NotesPlace) {
    return this.backOffice.envelope<{ timeSheetNotes: BatchNote[] }>(
      'clientPayrollGetBatchNotes',
      place,
    );
  }

  setPayrollSelectedBatchNotesData(note: Sparse<BatchNoteChange>) {
    return this.backOffice
      .envelope('clientPayrollSetBatchNote', note)
      .pipe(map(informationRefuses));
  }

  deletePayrollSelectedBatchNotesData(noteNumber?: string | null) {
    return this.backOffice.envelope('clientPayrollDeleteBatchNote', { noteNumber });
  }

  // --- Manual check -----------------------------------------------------------------------------

  /** Answers like a roster that has only this employee. */
  getPayrollSelectedManualCheckData(employee: {
    clientId: string | null;
    employeeId?: string | null;
  }) {
    return this.backOffice
      .envelope<ManualCheckTimesheet>('clientPayrollGetManualCheck', employee)
      .pipe(
        map((reply) => bodyOf(informationAlone(reply))),
        map(({ clientTimeSheetProfile, employeeTimeSheet, ...message }): Sparse<RosterReply> => ({
          ...message,
          batchTimeSheetProfile: clientTimeSheetProfile,
          batchEmployeesTimeSheet: employeeTimeSheet?.slice(0, 1),
        })),
      );
  }

  /** Has a check calculated, without recording it. */
  setPayrollSelectedManualCheckData(check: ManualCheckRequest) {
    return this.backOffice.envelope<{ manualCheckRequestReport: ManualCheckReport[] }>(
      'clientPayrollCalculateManualCheck',
      check,
    );
  }
}

/** An off-cycle batch has neither pay group nor break. */
function rosterCodes(roster: RosterPlace) {
  const { batchNumber, payGroup, breakTypeValueCode } = roster;
  return isOffCycle(roster)
    ? { batchNumber, payGroupCode: '', breakTypeValueCode: '' }
    : { batchNumber, payGroupCode: payGroup.code, breakTypeValueCode };
}
