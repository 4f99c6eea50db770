import { filled, type Sparse } from '../core/back-office/filled';
import type { ReplyMessage } from '../core/back-office/reply';
import { joined } from '../core/ui/text/texts';
import type { Say } from '../core/ui/words';
import { messageOfAll, once, type Answer, type Path } from './paths';
import type { AuditStep, DetailRow } from './request-details';

/** A request that waits for an approval, or has been decided, as the back office lists it. */
export type ReceivedTask = typeof noTask;

const noTask = {
  approvalsId: '',
  /** "PR", "PC", "ST", "TE" or "LR" */
  approvalsType: '',
  approvalsTypeDescription: '',
  approvalsEmployeeId: '',
  approvalsReference: '',
  approvalsDate: '',
  approvalsTime: '',
  approvalStatus: '',
  pendingApproverStep: '',
  approvalCompletedBy: '',
  /** Number of a request for time off */
  leaveRequest: '',
};

export interface ApprovalTask extends ReceivedTask {
  /** A request may wait on both paths, and is listed on each. */
  key: string;
  approvalsDateTime: string;
  approvalTypeName: string;
  isSupervisorTask: 'YES' | 'NO';
  /** What was read of the request; empty until somebody opens it. */
  approvalTypeData: DetailRow[];
  auditInfo: AuditStep[];
}

/** What it takes to look into a request. */
export type OpenedTask = Pick<
  ApprovalTask,
  | 'approvalsId'
  | 'approvalsType'
  | 'approvalTypeName'
  | 'approvalStatus'
  | 'isSupervisorTask'
  | 'leaveRequest'
  | 'approvalTypeData'
  | 'auditInfo'
>;

export function approvalTask(sent: Sparse<ReceivedTask>, path: Path, place = 0): ApprovalTask {
  const received = filled(sent, noTask);
  const approvalTypeName = typeName(received.approvalsTypeDescription);
  return {
    ...received,
    key: `${path} ${received.approvalsId || `at ${place}`}`,
    approvalsDateTime: joined(' ', received.approvalsDate, received.approvalsTime),
    approvalTypeName,
    approvalsTypeDescription: approvalTypeName
      .toUpperCase()
      .replace(/^TIME OFF$/, 'TIME OFF REQUEST'),
    isSupervisorTask: path === 'supervisor' ? 'YES' : 'NO',
    approvalTypeData: [],
    auditInfo: [],
  };
}

/** As the user reads it: the back office has its words in English. */
export function worded(task: ApprovalTask, say: Say): ApprovalTask {
  return {
    ...task,
    approvalsTypeDescription: say(task.approvalsTypeDescription),
    approvalStatus: say(task.approvalStatus),
    pendingApproverStep: say(task.pendingApproverStep),
  };
}

/** How headings call a type of request. */
export function typeName(description: string): string {
  return description === 'Time Off' ? 'Time Off Request' : description || 'Request';
}

/** What the back office answers; each kind of list has its own member. */
export type TaskReply = Record<(typeof listNames)[TaskType], ReceivedTask[]>;

export type TaskType = keyof typeof listNames;

const listNames = {
  /** What waits for this approver */
  PENDING: 'pendingApprovalTasks',
  /** What waits for anybody */
  'ALL-PENDING': 'allPendingApprovalTasks',
  /** What this approver has decided */
  COMPLETED: 'completedApprovalTasks',
  /** All requests of a period */
  ALL: 'requestsProcessedReport',
} as const;

export interface Tasks {
  tasks: ApprovalTask[];
  /** Why some of them may be missing */
  message?: ReplyMessage;
}

/** The tasks of all replies, HR's first. What is done stands there once; what waits, on each path. */
export function tasksIn(type: TaskType, answers: readonly Answer<TaskReply>[]): Tasks {
  const all = answers.flatMap(({ path, body }) =>
    (body?.[listNames[type]] ?? []).map((received, place) => approvalTask(received, path, place)),
  );
  const isDone = type === 'COMPLETED' || type === 'ALL';
  return {
    tasks: isDone ? once(all, ({ approvalsId }) => approvalsId) : all,
    message: messageOfAll(answers),
  };
}
