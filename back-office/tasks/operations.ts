/*
 * Offers the approval tasks twice, to HR and to supervisors, and gathers everything about tasks
 * into one area. The operations of both groups lead into the same functions and differ in their
 * envelope and in the path that they pass on. The path limits which requests are found, and
 * reading and deciding both go through that limit. Operations on batches, reports and own time off
 * come from their own modules and are joined in `tasks`.
 */
import { reportAddress } from '../../src/app/reporting/catalogue/client-reports.ts';
import { clientEnvelope } from '../client-users.ts';
import { envelope, Refusal, type Area, type Call, type Operations } from '../operation.ts';
import { batchApprovalOperations } from './batch-approvals.ts';
import {
  detailsOf,
  isReported,
  requestOf,
  taskRow,
  visibleRequests,
  waitsFor,
  type Path,
  type ReportFilters,
} from './lists.ts';
import { ownTimeOffOperations } from './own-time-off.ts';
import { decide, mayDecide } from './requests.ts';
import { timeOffReportOperations } from './time-off-report.ts';

/**
 * The inherited filters matter for "ALL" alone; the other task types ignore them.
 */
interface ListQuestion extends ReportFilters {
  taskType: 'PENDING' | 'ALL-PENDING' | 'COMPLETED' | 'ALL';
}

interface Decision {
  approvalsId: string;
  approveTask: boolean;
  denyComment?: string;
}

/** Supervisors may name themselves; else the session tells who asks. */
const supervisorEnvelope = <Input>(answer: (call: Call<Input>) => object) =>
  envelope<Input & { employeeId?: string }>((call) => {
    const { input, session, world, client } = call;
    const { employeeId } = input;
    // Goes through the accounts of the same person, so the employee id held by their account in
    // the other portal is accepted as well.
    const isOwn = world.accounts.some(
      ({ person, employeeIds }) =>
        person === session.account.person && employeeIds[client.clientId] === employeeId,
    );
    // A missing or empty id skips the check. The id doesn't choose whose tasks are shown, as the
    // lists go by the session's account.
    if (employeeId && !isOwn) throw new Refusal('You can only ask for your own tasks.');
    return answer(call);
  });

const taskOperations: Operations = {
  clientDashboardPendingTasks: clientEnvelope<ListQuestion>((call) => list(call, 'HR')),
  clientDashboardEmpSupPendingTasks: supervisorEnvelope<ListQuestion>((call) =>
    list(call, 'supervisor'),
  ),
  clientGetApprovalRequestDetails: clientEnvelope<{ approvalId: string }>((call) =>
    detailsOf(call, requestOf(call, 'HR', call.input.approvalId)),
  ),
  clientGetEmpSupApprovalRequestDetails: supervisorEnvelope<{ approvalId: string }>((call) =>
    detailsOf(call, requestOf(call, 'supervisor', call.input.approvalId)),
  ),
  clientUpdateApprovalRequest: clientEnvelope<Decision>((call) => update(call, 'HR')),
  clientUpdateEmpSupApprovalRequest: supervisorEnvelope<Decision>((call) =>
    update(call, 'supervisor'),
  ),
};

function list(call: Call<ListQuestion>, path: Path) {
  const { input, session, world } = call;
  const requests = visibleRequests(call, path);
  // Rows keep the order of the visible requests.
  const rows = (isListed: (request: (typeof requests)[number]) => boolean) =>
    requests.filter(isListed).map(taskRow);
  // Also in the person's other portal
  const isOwn = (userId = '') => world.account(userId)?.person === session.account.person;
  // Each task type answers under a key of its own, which the page has to read accordingly.
  switch (input.taskType) {
    case 'PENDING':
      // "PENDING" means that it is this path's turn, whereas "ALL-PENDING" below also holds
      // requests that wait for another role.
      return { pendingApprovalTasks: rows((request) => waitsFor(path, request)) };
    case 'ALL-PENDING':
      return { allPendingApprovalTasks: rows(({ status }) => status === 'Pending') };
    case 'COMPLETED':
      // The first step is left out because it is the submission: having made a request isn't
      // having decided it. `reverse` works on the new array of rows, so the stored order stays as
      // it is.
      return {
        completedApprovalTasks: rows(
          ({ status, steps }) =>
            status !== 'Pending' && steps.slice(1).some(({ taken }) => isOwn(taken?.userId)),
        ).reverse(),
      };
    case 'ALL':
      return { requestsProcessedReport: rows((request) => isReported(request, input)) };
  }
}

function update(call: Call<Decision>, path: Path) {
  const { approvalsId, approveTask, denyComment = '' } = call.input;
  // Comes first, so that a request outside this path is refused as not found before its status
  // plays a part.
  const request = requestOf(call, path, approvalsId);
  // Only a pending request is refused here. One that is already finished goes on to `decide`,
  // whose text becomes the answer.
  if (!mayDecide(call.world, call.session.account, request) && request.status === 'Pending') {
    throw new Refusal('This request waits for somebody else.');
  }
  // Undefined stands for approval and a text for denial. That is why `denyComment` defaults to an
  // empty text above: a denial without a comment must not arrive as undefined.
  return { recordUpdateStatus: [decide(call, request, approveTask ? undefined : denyComment)] };
}

// Approvers read these without the rights of the reports.
const requestStatus = reportAddress('approval-requests-processed');
const plannedTimeOff = reportAddress('time-off-planned');

/**
 * The two codes for time off open the planned time off beside the list of processed requests; the
 * other approval codes open that list alone. The employee portal has addresses of its own for the
 * same two pages.
 */
export const tasks: Area = {
  rights: {
    client: {
      GENERAL: {
        PAYRATEAPPROVALSUB: [requestStatus],
        POSITIONAPPROVALSUB: [requestStatus],
        PTOAPPROVALSUB: [requestStatus, plannedTimeOff],
        STATUSAPPROVALSUB: [requestStatus],
        TERMINATIONAPPROVALSUB: [requestStatus],
        PTOSUPAPPROVALSUB: [requestStatus, plannedTimeOff],
      },
    },
    employee: {
      PTOSUPAPPROVALSUB: [
        '/employee/dashboard/approval-requests-processed',
        '/employee/dashboard/time-off-planned',
      ],
      PAIDTIMEOFFSUB: ['/employee/compensation/paidTimeOff'],
      PTOREQUESTSUB: [],
      VUMSSOESWLS: [],
      VUMSSOESWPTO: [],
    },
    supervisors: ['PTOSUPAPPROVALSUB'],
  },
  operations: [
    taskOperations,
    batchApprovalOperations,
    timeOffReportOperations,
    ownTimeOffOperations,
  ],
};
