import { allFilled, type Sparse } from '../core/back-office/filled';
import { linedText } from '../core/ui/text/line-breaks';
import { isSameText, joined } from '../core/ui/text/texts';

/** One line of what a request is about. */
export interface DetailRow {
  approvalDescription: string;
  approvalName: string;
  approvalValue: string;
}

/** One step on the way of a request: who asked, and who approves in which order. */
export interface ReceivedStep {
  stepAction: string;
  stepDate: string;
  stepTime: string;
  stepRole: string;
  /** May hold "<br>" */
  stepComment: string;
  approverUserName: string;
  usersWaitingForRoleStep: { roleUserName: string }[];
}

const noStep: ReceivedStep = {
  stepAction: '',
  stepDate: '',
  stepTime: '',
  stepRole: '',
  stepComment: '',
  approverUserName: '',
  usersWaitingForRoleStep: [],
};

export type AuditStep = ReturnType<typeof auditSteps>[number];

/** A line, and the fields of the request record that make it. */
type Line = [name: string, label: string, ...fields: string[]];

const employee: Line = ['Employee', 'Employee', 'approvalEmployeeId', 'approvalEmployeeName'];
const outcome: Line[] = [
  ['EffectiveDate', 'Effective Date', 'effectiveDate'],
  ['Reason', 'Reason', 'reasonDescription'],
  ['RequestedBy', 'Requested By', 'approvalRequestBy'],
  ['Denied', 'Reason for Denial', 'approvalDeniedComment'],
  ['Failed', 'Reason for Failure', 'approvalFailedMessage'],
];

/** What the user sees of each type of request, in this order. */
const linesByType: Record<string, Line[]> = {
  PR: [
    employee,
    ['CurrentPayRate', 'Current Pay Rate', 'currentPayRate', 'currentPayPeriodDescription'],
    ['NewPayRate', 'New Pay Rate', 'newPayRate', 'newPayPeriodDescription'],
    ['NewStandardHours', 'New Standard Hours', 'newStandardHours'],
    ...outcome,
  ],
  PC: [
    employee,
    ['CurrentPosition', 'Current Position', 'currentPositionDescription'],
    ['NewPosition', 'New Position', 'newPositionDescription'],
    ...outcome,
  ],
  ST: [
    employee,
    ['CurrentType', 'Current Employment Type', 'currentTypeDescription'],
    ['NewType', 'New Employment Type', 'newTypeDescription'],
    ...outcome,
  ],
  TE: [
    employee,
    ['LastDayWorked', 'Last Day Worked', 'lastDayWorked'],
    ['Transfer', 'Transfer To', 'transferClientName'],
    ...outcome,
  ],
  LR: [
    employee,
    ['TimeOffType', 'Time Off Type', 'timeOffType'],
    ['StartDate', 'Start Date', 'leaveStartDate'],
    ['EndDate', 'End Date', 'leaveEndDate'],
    ['Hours', 'Hours', 'leaveHours'],
    ['Comments', 'Comments', 'leaveComments'],
    ...outcome,
  ],
};

/** For a request whose type is missing or new: whoever decides about it has to know what it is. */
const allLines = new Set([
  ...Object.values(linesByType)
    .flat()
    .filter((line) => !outcome.includes(line)),
  ...outcome,
]);

/** What a request is about. Why it was denied, or failed, only stands there when it was. */
export function detailRows(
  record: Record<string, unknown>,
  type: string,
  status: string,
): DetailRow[] {
  const lines = linesByType[type] ?? [...allLines];
  return lines.flatMap(([approvalName, approvalDescription, ...fields]) => {
    const isOutcome = approvalName === 'Denied' || approvalName === 'Failed';
    if (isOutcome && !isSameText(approvalName, status)) return [];
    const values = Object.entries(record)
      .filter(([field]) => fields.includes(field))
      .map(([, value]) => linedText(String(value ?? '')));
    // The period stands before the new rate.
    if (approvalName === 'NewPayRate') values.reverse();
    return values.length
      ? { approvalDescription, approvalName, approvalValue: joined(' ', ...values) }
      : [];
  });
}

export function auditSteps(received?: readonly Sparse<ReceivedStep>[] | null) {
  return allFilled(received, noStep).map((step) => {
    const { stepAction, stepRole, approverUserName, usersWaitingForRoleStep } = step;
    const isTaken = ['SUBMITTED', 'APPROVED', 'DENIED'].includes(stepAction);
    const waiting = usersWaitingForRoleStep.map(({ roleUserName }) => roleUserName);
    return {
      stepAction,
      stepRole,
      stepComment: linedText(step.stepComment),
      auditDateTime: joined(' ', step.stepDate, step.stepTime),
      /** Who acted, or who may */
      auditCompletedBy: isTaken ? approverUserName : joined(' , ', ...waiting) || stepRole,
    };
  });
}
