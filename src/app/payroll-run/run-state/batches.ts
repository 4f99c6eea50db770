import { allFilled, type Sparse } from '../../core/back-office/filled';
import { joined } from '../../core/ui/text/texts';
import { readDay } from '../../core/dates/calendar-day';
import type { TimesheetRow } from './timesheet';

const noBatchRow = {
  batchNumber: '',
  payFrequency: '',
  /** Dates are "MM/DD/YYYY", the time "HH:MM". */
  payDate: '',
  cutoffDate: '',
  cutoffTime: '',
  breakTypeValueCode: '',
  breakTypeValueDescription: '',
  breakTypeDescription: '',
  breakTypeBatch: false,
  payrollStatusDescription: '',
  payrollStatusCode: '',
  payGroupCode: '',
  payGroupDescription: '',
  periodStartDate: '',
  periodEndDate: '',
  payrollType: '',
};

/** One pay group of one break of a batch, as the back office lists it. */
export type OpenBatchRow = typeof noBatchRow & { vendorImportedFlag?: boolean };

/** A payroll of the client, paid on one day. */
export interface PayrollBatch {
  batchNumber: string;
  rosters: Roster[];
  /** The manual check, which the portal itself adds; an off-cycle batch isn't one. */
  isManual?: boolean;
}

/** A part of a batch that is entered, reviewed and submitted on its own. */
export interface Roster {
  /** Unique within its batch */
  id: string;
  batchNumber: string;
  frequency: string;
  /** A text once the roster was kept in the browser */
  checkDate: Date | string;
  cutoffDate: string;
  cutoffTime: string;
  /** Value of the break, such as "100 - Springfield" */
  location: string;
  status: string;
  statusCode: string;
  /** Without code and name when the roster has several pay groups */
  payGroup: PayGroup;
  multiplePayGroups: string[];
  multiplePayGroupCodes: string[];
  breakTypeValueCode: string;
  periodStartDate: string;
  periodEndDate: string;
  breakTypeDescription: string;
  breakTypeBatch: boolean;
  /** "MANUAL" marks the roster of an off-cycle batch. */
  payrollType: string;
  /** Whether the time vendor's data is in; missing when there is none to import. */
  vendorImportedFlag?: boolean;
  /** Empty until the roster is opened */
  employees: TimesheetRow[];
  /** Missing until its rows are read: see `isRead` */
  payRateShow?: boolean;
  isManual?: boolean;
  /** Of a manual check, whose `employees` hold what was typed: the row as it was read */
  readRow?: TimesheetRow;
}

interface PayGroup {
  id: number;
  code: string;
  name: string;
}

/** Groups the rows of a reply into batches, in the order in which the batches first appear. */
export function batchesFrom(rows: Sparse<OpenBatchRow>[] | undefined): PayrollBatch[] {
  return groupsBy(allFilled<OpenBatchRow>(rows, noBatchRow), 'batchNumber').map((rows) => ({
    batchNumber: rows[0].batchNumber,
    rosters: rostersFrom(rows),
  }));
}

/**
 * Rosters keep the ids of the former list while others leave it: their addresses and steps go by them,
 * and would else lead to another one's hours.
 */
export function withFormerIds(
  batches: PayrollBatch[],
  former: readonly PayrollBatch[],
): PayrollBatch[] {
  return batches.map((batch) => {
    const known =
      former.find(({ batchNumber }) => batchNumber === batch.batchNumber)?.rosters ?? [];
    const left = [...known];
    const idOf = (roster: Roster) => {
      const at = left.findIndex((other) => isSamePart(other, roster));
      if (at >= 0) return left.splice(at, 1)[0].id;
      let { id } = roster;
      while (known.some((other) => other.id === id)) id += '-1';
      return id;
    };
    return { ...batch, rosters: batch.rosters.map((roster) => ({ ...roster, id: idOf(roster) })) };
  });
}

export function isSamePart(one: Roster, other: Roster): boolean {
  return (
    one.batchNumber === other.batchNumber &&
    one.breakTypeValueCode === other.breakTypeValueCode &&
    one.payGroup.code === other.payGroup.code
  );
}

/** One roster a row; of several pay groups, one a break value. */
function rostersFrom(rows: OpenBatchRow[]): Roster[] {
  if (new Set(rows.map(({ payGroupCode }) => payGroupCode)).size === 1) {
    return rows.map((row, index) => ({
      ...rosterFrom(row, `001${index}`),
      payGroup: { id: 1, code: row.payGroupCode, name: nameOf(row) },
    }));
  }
  const ids = new Map(rows.map((row, index) => [row, `00${index + 1}${index}`]));
  return groupsBy(rows, 'breakTypeValueCode').map((merged) => ({
    ...rosterFrom(merged[0], ids.get(merged[0])!),
    multiplePayGroups: merged.map(nameOf),
    multiplePayGroupCodes: merged.map(({ payGroupCode }) => payGroupCode),
  }));
}

function nameOf({ payGroupCode, payGroupDescription }: OpenBatchRow): string {
  return payGroupDescription || payGroupCode;
}

/** Of several pay groups, all names. */
export function payGroupsOf({ payGroup, multiplePayGroups }: Roster): string {
  return payGroup.name || joined(', ', ...multiplePayGroups);
}

function groupsBy(
  rows: OpenBatchRow[],
  field: 'batchNumber' | 'breakTypeValueCode',
): OpenBatchRow[][] {
  const groups = new Map<string, OpenBatchRow[]>();
  for (const row of rows) {
    const group = groups.get(row[field]);
    if (group) group.push(row);
    else groups.set(row[field], [row]);
  }
  return [...groups.values()];
}

function rosterFrom(row: OpenBatchRow, id: string): Roster {
  return {
    ...blankRoster(),
    id,
    batchNumber: row.batchNumber,
    frequency: row.payFrequency,
    checkDate: readDay(row.payDate) ?? '',
    cutoffDate: row.cutoffDate,
    cutoffTime: row.cutoffTime,
    location: row.breakTypeValueCode
      ? joined(' - ', row.breakTypeValueCode, row.breakTypeValueDescription)
      : '',
    status: row.payrollStatusDescription,
    statusCode: row.payrollStatusCode,
    breakTypeValueCode: row.breakTypeValueCode,
    periodStartDate: row.periodStartDate,
    periodEndDate: row.periodEndDate,
    breakTypeDescription: row.breakTypeDescription,
    breakTypeBatch: row.breakTypeBatch,
    payrollType: row.payrollType,
    vendorImportedFlag: row.vendorImportedFlag,
  };
}

export function blankRoster(): Roster {
  return {
    id: '',
    batchNumber: '',
    frequency: '',
    checkDate: '',
    cutoffDate: '',
    cutoffTime: '',
    location: '',
    status: '',
    statusCode: '',
    payGroup: { id: 1, code: '', name: '' },
    multiplePayGroups: [],
    multiplePayGroupCodes: [],
    breakTypeValueCode: '',
    periodStartDate: '',
    periodEndDate: '',
    breakTypeDescription: '',
    breakTypeBatch: false,
    payrollType: '',
    employees: [],
  };
}

export function isRead({ payRateShow }: Roster): boolean {
  return payRateShow !== undefined;
}

export function isOffCycle({ payrollType }: { payrollType?: string | null }): boolean {
  return payrollType?.toUpperCase() === 'MANUAL';
}

type Cutoff = Pick<Roster, 'cutoffDate' | 'cutoffTime'>;

export function isPastDue(roster: Cutoff & Pick<Roster, 'status'>, now = new Date()): boolean {
  const due = dueTime(roster);
  return roster.status === 'Past Due' || (!!due && due < now);
}

/** Until when the payroll is to be submitted */
export function dueTime({ cutoffDate, cutoffTime }: Cutoff): Date | undefined {
  const due = readDay(cutoffDate);
  if (!due || !cutoffTime) return undefined;
  const [hours, minutes] = cutoffTime.split(':').map(Number);
  due.setHours(hours, minutes);
  return due;
}
