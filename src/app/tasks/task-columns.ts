/*
 * Describes the columns of the task grids and turns column lists into the form that exports take.
 * Single columns are defined once and combined into a list for each use, starting with the same
 * three subject columns. The column objects are shared between lists, so a variant is made by
 * spreading one into a new object, never by changing it.
 */
import type { GridColumn } from '../core/ui/data-grid/column';
import type { ReportColumn } from '../reporting/export/report';
import type { ApprovalTask } from './approval-task';

export type TaskColumn = GridColumn<ApprovalTask> & {
  field: keyof ApprovalTask;
  /** Not in files. */
  hideColumn?: boolean;
};

/**
 * An empty or unreadable date parses to NaN, which `||` turns into undefined, so a sort never gets
 * NaN to compare.
 */
const sortBy = ({ approvalsDateTime }: ApprovalTask) => Date.parse(approvalsDateTime) || undefined;

const type: TaskColumn = { field: 'approvalsTypeDescription', caption: 'Type' };
const employeeId: TaskColumn = { field: 'approvalsEmployeeId', caption: 'Employee Id', sort: true };
const reference: TaskColumn = {
  field: 'approvalsReference',
  caption: 'Reference',
  sort: true,
  names: true,
};
const submitted: TaskColumn = {
  field: 'approvalsDateTime',
  caption: 'Date/ Time SUBMITTED',
  sort: true,
  sortBy,
};
const status: TaskColumn = { field: 'approvalStatus', caption: 'Status', sort: true };
const statusDate: TaskColumn = {
  field: 'approvalsDate',
  caption: 'Status Date',
  sort: true,
  sortBy,
};
const pendingApprover: TaskColumn = { field: 'pendingApproverStep', caption: 'Pending Approver' };
const completedBy: TaskColumn = { field: 'approvalCompletedBy', caption: 'Completed By' };

const subject = [type, employeeId, reference];

/** What each list of tasks tells. */
export const pendingColumns = [...subject, submitted, pendingApprover];
export const completedColumns = [...subject, status, statusDate, completedBy];
export const batchColumns = [...subject, status, statusDate];

/** Of a report on requests of one status, "P" for pending, or "ALL". */
export function reportColumns(statusCode?: string): TaskColumn[] {
  // "P" gives Pending Approver without Completed By, seven columns; "ALL" gives both, eight;
  // another code, or none, gives Completed By alone, again seven.
  return [
    ...subject,
    { ...submitted, hideColumn: true },
    status,
    statusDate,
    ...(statusCode === 'ALL' || statusCode === 'P' ? [pendingApprover] : []),
    ...(statusCode === 'P' ? [] : [completedBy]),
  ];
}

export function exportColumns(
  columns: readonly { caption?: string; field: string; hideColumn?: boolean }[],
): ReportColumn[] {
  // Hidden columns aren't dropped here but passed on with their flag; a missing caption becomes an
  // empty title.
  return columns.map(({ caption = '', field, hideColumn }) => ({
    title: caption,
    dataKey: field,
    hideColumn,
  }));
}
