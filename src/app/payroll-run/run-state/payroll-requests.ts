import { inject } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { ClientCodes } from '../../core/lookups/client-codes';
import { isOffCycle, type OpenBatchRow, type PendingBatchApproval } from './batches';
import type { ManualCheckReport } from './manual-check';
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

export interface AvailablePayCodeDetail {
  payCode: string;
  payCodeDescription: string;
  payMethodCode: string;
  payReasonCode: string;
}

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

export interface BatchNoteChange {
  sessionToken: string | null;
  batchNumber: string;
  /** 0 for a new note, whose number is empty */
  recordChecksum: string | 0;
  detailNoteText: string;
  noteNumber: string;
  batchCode: string;
  payGroup: string;
  batchBreak: string;
}

type Token = string | null;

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
export abstract class PayrollRequests {
  protected readonly backOffice = inject(BackOffice);

  // --- Batches ----------------------------------------------------------------------------------

  getPayrollBatchListData(sessionToken: Token) {
    return this.backOffice.envelope<{ openTimesheetBatches?: OpenBatchRow[] }>(
      'clientPayrollGetOpenBatches',
      { sessionToken },
    );
  }

  getInprogressBatchListData(sessionToken: Token) {
    return this.backOffice.envelope<{ inprogressTimesheetBatches?: OpenBatchRow[] }>(
      'clientPayrollGetBatchesInProgress',
      { sessionToken },
    );
  }

  getPayrollApprovalListData(request: {
    sessionToken: Token;
    openTimesheetBatches: OpenBatchRow[];
  }) {
    return this.backOffice.envelope<{ pendingBatchApprovals?: PendingBatchApproval[] }>(
      'clientPayrollGetPendingApprovals',
      request,
    );
  }

  getPayrollClientAvailablePayCodes(sessionToken: Token) {
    return this.backOffice.envelope<{ availablePayCodesDetail?: AvailablePayCodeDetail[] }>(
      'clientPayrollGetAvailablePayCodes',
      { sessionToken },
    );
  }

  /** Creates an off-cycle batch; the frequency is a letter, the employee ids are joined by ",". */
  setPayrollOffsetBatch(
    sessionToken: Token,
    batchNumber: string,
    description: string,
    checkDate: string,
    periodStartDate: string,
    periodEndDate: string,
    frequency: string,
    employeeIds: string,
  ) {
    return this.backOffice.envelope<{ OffCycleBatchCreationStatus?: { batchNumber: string }[] }>(
      'clientPayrollSetOffCycleBatch',
      {
        sessionToken,
        batchNumber,
        description,
        checkDate,
        periodStartDate,
        periodEndDate,
        frequency,
        employeeIds,
      },
    );
  }

  // --- Rosters ----------------------------------------------------------------------------------

  getPayrollSelectedBatchEmployeeData(
    sessionToken: Token,
    batchNumber: string,
    payGroupCode: string,
    breakTypeValueCode: string,
    payrollType?: string,
  ) {
    return this.backOffice.envelope<Partial<RosterReply>>(
      'clientPayrollGetEmployeesSelectedBatch',
      {
        sessionToken,
        batchNumber,
        ...rosterCodes(payGroupCode, breakTypeValueCode, payrollType),
      },
    );
  }

  setPayrollSelectedBatchEmployeeData(
    sessionToken: Token,
    batchNumber: string,
    batchEmployeesTimeSheet: SaveEntry[],
    userViewPayCodes?: PayCodeView[],
  ) {
    return this.backOffice.envelope('clientPayrollSetTimeSheet', {
      sessionToken,
      batchNumber,
      batchEmployeesTimeSheet,
      userViewPayCodes,
    });
  }

  /** A pay group "CLEARALL" clears those of all pay groups. */
  getPayrollClearBatchListData(
    sessionToken: Token,
    batchNumber: string,
    payGroupCode: string,
    breakTypeValueCode: string,
    payrollType?: string,
  ) {
    return this.backOffice.envelope('clientPayrollGetClearBatchList', {
      sessionToken,
      batchNumber,
      ...rosterCodes(payGroupCode, breakTypeValueCode, payrollType),
      manualBatch: isOffCycle({ payrollType }),
    });
  }

  getTimeSheetPayRate(
    sessionToken: Token,
    employeeId: string,
    chargeDate: string,
    payCode: string,
    jobCode: string,
    projectCode: string,
    shift: string,
    department: string,
    division: string,
    location: string,
    rate: string | number,
  ) {
    return this.backOffice.envelope<{
      employeePayRate?: { effectivePayRate: string; disabledBasePayRate: boolean }[];
    }>('clientPayrollGetPayRate', {
      sessionToken,
      employeeId,
      chargeDate,
      payCode,
      jobCode,
      projectCode,
      shift,
      department,
      division,
      location,
      rate,
    });
  }

  /** Takes whether to send each of the client's code lists, in the order of `sections`. */
  getPayrollSelectedBatchEmployeeSectionData(sessionToken: Token, ...wanted: boolean[]) {
    return this.backOffice.envelope<ClientCodes>('clientPayrollGetEmployeesSelectedBatchSections', {
      sessionToken,
      ...Object.fromEntries(sections.map((section, index) => [section, !!wanted[index]])),
    });
  }

  // --- Notes ------------------------------------------------------------------------------------

  /** Without frequency and break, the notes of the whole batch. */
  getPayrollSelectedBatchNotesData(
    sessionToken: Token,
    batchNumber: string,
    frequency: string,
    breakTypeValueCode: string,
  ) {
    return this.backOffice.envelope<{ timeSheetNotes?: BatchNote[] }>(
      'clientPayrollGetBatchNotes',
      { sessionToken, batchNumber, frequency, breakTypeValueCode },
    );
  }

  setPayrollSelectedBatchNotesData(note: BatchNoteChange) {
    return this.backOffice.envelope('clientPayrollSetBatchNote', note);
  }

  deletePayrollSelectedBatchNotesData(note: { sessionToken: Token; noteNumber: string }) {
    return this.backOffice.envelope('clientPayrollDeleteBatchNote', note);
  }

  // --- Manual check -----------------------------------------------------------------------------

  getPayrollSelectedManualCheckData(sessionToken: Token, clientId: string, employeeId: string) {
    return this.backOffice.envelope<{
      employeeTimeSheet?: EmployeeReplyRow[];
      clientTimeSheetProfile?: RosterProfile[];
    }>('clientPayrollGetManualCheck', { sessionToken, clientId, employeeId });
  }

  /** Has a check calculated, without recording it. */
  setPayrollSelectedManualCheckData(
    sessionToken: Token,
    clientId: string,
    employeeId: string,
    detailPayEntry: SavedTimesheetEntry[],
    deductionPeriod: string,
    detailDeductionsEntry: DeductionEntry[],
    manualCheckDate: string,
    periodStartDate: string,
    periodEndDate: string,
  ) {
    return this.backOffice.envelope<{ manualCheckRequestReport?: ManualCheckReport[] }>(
      'clientPayrollCalculateManualCheck',
      {
        sessionToken,
        clientId,
        employeeId,
        detailPayEntry,
        deductionPeriod,
        detailDeductionsEntry,
        manualCheckDate,
        periodStartDate,
        periodEndDate,
      },
    );
  }
}

/** An off-cycle batch has neither pay group nor break. */
function rosterCodes(payGroupCode: string, breakTypeValueCode: string, payrollType?: string) {
  return isOffCycle({ payrollType })
    ? { payGroupCode: '', breakTypeValueCode: '' }
    : { payGroupCode, breakTypeValueCode };
}
