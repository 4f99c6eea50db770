/*
 * Takes a client's payroll from open timesheets to a paid batch. A run lives in
 * `payrollRuns(world)` while it is worked on; the handlers look it up by its stage (open, in
 * progress or approval) and change that shared object in place. Submitting the last timesheet sets
 * `calculatedAt`. After that the client approves, which turns the run into a ledger batch and
 * removes it from the list, or denies, which clears `calculatedAt` and reopens the timesheets.
 * Approval needs the checksum that was handed out with the run's details.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe, onOffer } from '../codes.ts';
import { addDays, dayText, readDay } from '../dates.ts';
import { batches, clientBatches } from '../ledger/ledger.ts';
import { payPeriods } from '../ledger/pay-periods.ts';
import { payee } from '../ledger/payee.ts';
import type { Client } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum } from '../records.ts';
import { actorIn } from '../sign-in/accounts.ts';
import { notePaidTimeOff } from '../tasks/paid-time-off.ts';
import type { World } from '../world.ts';
import { payCodeRule } from './pay-codes.ts';
import {
  cutoff,
  deliveryDay,
  nextBatchNumber,
  paid,
  periodFor,
  timesheetsOf,
  type PayrollRun,
  type Timesheet,
  type TimesheetCodes,
} from './run.ts';
import { payrollRuns, runOf, runsIn } from './runs.ts';

/** What the calculation of a submitted payroll takes. */
const calculationMinutes = 1;

export const batchOperations: Operations = {
  clientPayrollGetOpenBatches: clientEnvelope((call) => {
    // One run yields as many rows as it has timesheets, so the list can be longer than the number
    // of open payrolls.
    const runs = runsIn('open', call);
    return {
      openTimesheetBatches: runs.flatMap((run) => rows(run, call.client, call.world)),
      ...(!runs.length && { responseInfo: 'There are no open payrolls.' }),
    };
  }),

  clientPayrollGetBatchesInProgress: clientEnvelope((call) => ({
    inprogressTimesheetBatches: runsIn('in progress', call).flatMap((run) =>
      rows(run, call.client, call.world),
    ),
  })),

  clientPayrollGetAvailablePayCodes: clientEnvelope(({ client }) => ({
    availablePayCodesDetail: onOffer(client.payCodes).map(({ code, description }) => ({
      payCode: code,
      payCodeDescription: description,
      payMethodCode: payCodeRule(code).method,
      payReasonCode: payCodeRule(code).isHourly ? 'R' : 'U',
    })),
  })),

  /** The current year and what follows soon, so that there always is a current period. */
  clientPayrollGetCalendarList: clientEnvelope<{ payGroup: string }>(({ input, world }) => ({
    payrollSchedule: payPeriods(
      input.payGroup,
      new Date(world.today.getFullYear(), 0, 1),
      new Date(world.today.getFullYear() + 1, 0, 31),
    ).map(({ start, end, payDate }) => ({
      payDate: dayText(payDate),
      payDay: payDate.toLocaleDateString('en-US', { weekday: 'long' }),
      payPeriodStart: dayText(start),
      payPeriodEnd: dayText(end),
      callInDate: dayText(cutoff(payDate)),
      deliverOnDate: dayText(deliveryDay(payDate)),
    })),
  })),

  clientPayrollSetOffCycleBatch: clientEnvelope<{
    description: string;
    checkDate: string;
    periodStartDate: string;
    periodEndDate: string;
    /** A letter, see `offCycleFrequencies` */
    frequency: string;
    /** Joined by commas */
    employeeIds: string;
  }>((call) => {
    const { input, world, client } = call;
    // A client can have one open off-cycle run at a time. Regular runs don't count, and an
    // off-cycle run that has left the open stage no longer blocks a new one.
    if (runsIn('open', call).some(({ isOffCycle }) => isOffCycle)) {
      throw new Refusal('There is already an active Off-Cycle Batch for this client.');
    }
    // The three dates are read in the order in which they are unpacked, so both lists must be
    // changed together.
    const [payDate, start, end] = [input.checkDate, input.periodStartDate, input.periodEndDate].map(
      readDay,
    );
    // Dates compare by their time, so a period that starts and ends on the same day passes.
    if (end < start) throw new Refusal('The period must end after its start.');
    if (payDate < addDays(world.today, 0)) throw new Refusal('The pay date has passed.');
    const wanted = input.employeeIds.split(',');
    const payees = world.employees
      .filter(({ clientId }) => clientId === client.clientId)
      .filter(({ employeeId }) => wanted.includes(employeeId))
      .map((employee) => payee(world, employee));
    // Ids that match none of this client's employees are dropped without a word; the call is
    // refused only when nobody is left. With "17,99" and no employee 99, the batch is made for 17
    // alone.
    if (!payees.length) throw new Refusal('Please choose the employees to be paid.');

    // Numbers are taken from the ledger and from the runs still under way, because approval moves
    // a run from one to the other. Looking at just one of them could give out a number that is
    // already in use.
    const batchNumber = nextBatchNumber([...batches(world), ...payrollRuns(world)], client);
    // An unknown letter counts as monthly, so the entry "M" must stay in the table.
    const frequency = offCycleFrequencies[input.frequency] ?? offCycleFrequencies['M'];
    // An off-cycle run has one timesheet and one pay group, both with an empty code, which is how
    // `rows` pairs the timesheet with its period. The chosen employees start without entries, and
    // the cutoff is the pay date itself.
    payrollRuns(world).push({
      clientId: client.clientId,
      batchNumber,
      description: input.description,
      frequency,
      isOffCycle: true,
      payDate,
      cutoffDate: payDate,
      isByLocation: false,
      payGroups: [{ payGroupCode: '', payGroupDescription: frequency, start, end }],
      timesheets: [
        {
          breakValueCode: '',
          payGroupCode: '',
          status: 'new',
          rows: payees.map((payee) => ({ payee, entries: [], deductions: [] })),
        },
      ],
      denials: [],
    });
    return { OffCycleBatchCreationStatus: [{ batchNumber }] };
  }),

  /** A payroll goes on when its last timesheet is in. */
  clientPayrollGetTimeSheetSubmitBatch: clientEnvelope<{ batchNumber: string } & TimesheetCodes>(
    (call) => {
      const run = runOf('open', call, call.input.batchNumber);
      // The codes in the input select which of the run's timesheets are submitted; the others keep
      // their status.
      const submitted = timesheetsOf(run, call.input);
      // The check covers the submitted timesheets together: a single entry in one row is enough,
      // and employees without entries don't block the rest. It comes before any status changes, so
      // a refusal leaves the run as it was. No matching timesheets also counts as empty.
      const isEmpty = submitted.every(({ rows }) => rows.every(({ entries }) => !entries.length));
      if (isEmpty) throw new Refusal('There is nothing to pay: please enter hours or amounts.');
      for (const timesheet of submitted) {
        timesheet.status = 'ready';
        for (const row of timesheet.rows) row.isEntered = row.entries.length > 0;
      }
      // This looks at the whole run, not just at what was submitted now. With two timesheets,
      // submitting the first leaves `calculatedAt` alone; submitting the second sets it to 60,000
      // milliseconds from now.
      if (run.timesheets.every(({ status }) => status === 'ready')) {
        run.calculatedAt = call.world.now() + calculationMinutes * 60_000;
        // What is taken from pay may have changed since the payroll was opened.
        for (const row of run.timesheets.flatMap(({ rows }) => rows)) {
          // Only the deductions are replaced. The other details of the payee stay as they were
          // when the row was made.
          const { deductions } = payee(call.world, row.payee.employee);
          row.payee = { ...row.payee, deductions };
        }
      }
      return { recordUpdateStatus: ['The timesheets have been submitted.'] };
    },
  ),

  /** What waits for the client's word, and the last payrolls that had it. */
  clientPayrollApprovalBatches: clientEnvelope((call) => ({
    pendingApprovalBatches: runsIn('approval', call).flatMap((run) =>
      run.payGroups.map(({ payGroupDescription }) => ({
        ...approvalRow(run),
        payFrequency: run.frequency,
        payGroupDescription,
      })),
    ),
    initializedTimesheetBatches: clientBatches(call.world, call.client)
      .filter(({ payrollType }) => ['Regular', 'Off-Cycle'].includes(payrollType))
      .slice(-3)
      .reverse()
      .flatMap((batch) =>
        batch.payGroups.map((payGroup) => ({
          batchNumber: batch.batchNumber,
          batchDescription: batch.description,
          status: 'Client approval complete',
          payFrequency: payGroup,
          payGroupDescription: payGroup,
          startDate: batch.periodStart,
          endDate: batch.periodEnd,
          payDate: batch.payDate,
          approvedBy: batch.approvedBy,
        })),
      ),
  })),

  clientGetPayrollApprovalBatch: clientEnvelope<{ batchNumber: string }>((call) => {
    const run = runOf('approval', call, call.input.batchNumber);
    // The checksum goes out with the details so that the client's decision can be tied to the
    // state they saw. Without denials the history is an empty text instead of an empty list.
    return {
      pendingApprovalBatch: [{ ...approvalRow(run), recordChecksum: approvalChecksum(run) }],
      approvalBatchNotesHistory: run.denials.length ? run.denials : '',
    };
  }),

  /** Approved, it is paid; denied, its timesheets are open again. */
  clientUpdPayrollApprovalBatch: clientEnvelope<{
    batchNumber: string;
    approvePayroll: boolean;
    recordChecksum: string;
    denyComment?: string;
  }>((call) => {
    const { input, world, session, client } = call;
    const run = runOf('approval', call, input.batchNumber);
    // The checksum is computed again from the run as it is now. If someone denied the payroll
    // after this client loaded it, the denial changed the list that is hashed, and the older
    // decision is refused even once the run is back for approval.
    if (input.recordChecksum !== approvalChecksum(run)) {
      throw new Refusal('This payroll was changed by someone else.');
    }
    if (input.approvePayroll) {
      // The batch is made and entered in the ledger before the run is dropped. The removal finds
      // the run by identity, so `runOf` has to return the stored object: for a copy `indexOf`
      // would give -1, and `splice` would then remove the last run in the list.
      const batch = paid(run, client, actorIn(session));
      batches(world).push(batch);
      notePaidTimeOff(world, client, batch);
      payrollRuns(world).splice(payrollRuns(world).indexOf(run), 1);
      return { recordUpdateStatus: [`Batch ${run.batchNumber} has been approved.`] };
    }
    // Checked before anything is changed, so a denial without a reason leaves the run waiting for
    // approval.
    if (!input.denyComment) throw new Refusal('Please tell us why you deny the payroll.');
    const now = new Date(world.now());
    // The newest denial comes first, and earlier ones are kept through later rounds.
    run.denials.unshift({
      dateSubmitted: dayText(now),
      timeSubmitted: now.toLocaleTimeString('en-US'),
      denyComment: input.denyComment,
    });
    // Both steps are needed to start over: the calculation time goes, and every timesheet leaves
    // "ready", so that all of them must be submitted again before a new time is set. The entries
    // stay in place.
    run.calculatedAt = undefined;
    for (const timesheet of run.timesheets) timesheet.status = 'saved';
    return { recordUpdateStatus: [`Batch ${run.batchNumber} has been sent back.`] };
  }),
};

const offCycleFrequencies: Record<string, string> = {
  E: 'Employee Assigned',
  W: 'Weekly Off-Cycle',
  B: 'Bi-Weekly Off-Cycle',
  S: 'Semi-Monthly Off-Cycle',
  M: 'Monthly Off-Cycle',
};

/**
 * The type asks for an entry per status, so a new timesheet status doesn't compile until it has a
 * code and a description here.
 */
const statuses: Record<Timesheet['status'], { code: string; description: string }> = {
  new: { code: 'TS.NEW', description: 'New' },
  saved: { code: 'TS.REMOTE', description: 'In Progress' },
  ready: { code: 'TS.READY', description: 'Ready' },
};

/** One for each worksite and pay group of the run. */
function rows(run: PayrollRun, client: Client, world: World) {
  return run.timesheets.map(({ breakValueCode, payGroupCode, status, isVendorImported }) => {
    const { payGroupDescription, start, end } = periodFor(run, payGroupCode);
    // A timesheet that is ready is never past due. Others become so once a full day has gone by
    // after the cutoff date: with a cutoff at midnight on the 10th, that is just after midnight on
    // the 11th. Only the description changes then; the status code stays that of the timesheet.
    const isPastDue = status !== 'ready' && addDays(run.cutoffDate, 1).getTime() < world.now();
    return {
      batchNumber: run.batchNumber,
      payFrequency: run.frequency,
      payDate: dayText(run.payDate),
      cutoffDate: dayText(run.cutoffDate),
      cutoffTime: '17:00',
      breakTypeValueCode: breakValueCode,
      breakTypeValueDescription: describe(client.worksites, breakValueCode),
      breakTypeDescription: run.isByLocation ? 'Location' : '',
      breakTypeBatch: run.isByLocation,
      payrollStatusDescription: isPastDue ? 'Past Due' : statuses[status].description,
      payrollStatusCode: statuses[status].code,
      payGroupCode,
      payGroupDescription,
      periodStartDate: dayText(start),
      periodEndDate: dayText(end),
      payrollType: run.isOffCycle ? 'MANUAL' : 'REGULAR',
      vendorImportedFlag: client.timeVendor && !run.isOffCycle ? !!isVendorImported : null,
    };
  });
}

/**
 * The period shown is that of the first pay group, so a run needs at least one. The approval list
 * repeats this row for each group and changes only the group's description.
 */
function approvalRow({
  batchNumber,
  description,
  payGroups: [{ start, end }],
  payDate,
}: PayrollRun) {
  return {
    batchNumber,
    batchDescription: description,
    status: 'Waiting for client approval',
    startDate: dayText(start),
    endDate: dayText(end),
    payDate: dayText(payDate),
  };
}

/**
 * Covers what moves when a payroll is calculated or denied. Whatever else should make a pending
 * decision stale has to be added here; both the details and the check use this function.
 */
function approvalChecksum({ batchNumber, calculatedAt, denials }: PayrollRun): string {
  return checksum({ batchNumber, calculatedAt, denials });
}
