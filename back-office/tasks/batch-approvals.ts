/*
 * Links open payroll batches with the requests that their employees still have pending. One
 * operation splits the requests of each batch into those that wait for the caller and those that
 * wait for others; the other sends a notice to the approvers of one batch. Both find their
 * requests through `requestsFor`, which goes from the batch over its timesheets to the people
 * paid.
 */
import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { runsIn } from '../payroll/runs.ts';
import { actorIn } from '../sign-in/accounts.ts';
import { taskRow, visibleRequests, waitsFor } from './lists.ts';
import { approversIn, currentStep, requestsOf, type ApprovalRequest } from './requests.ts';

/** A payroll waits for what the people whom it pays have asked for. */
export const batchApprovalOperations: Operations = {
  clientPayrollGetPendingApprovals: clientEnvelope((call) => ({
    pendingBatchApprovals: runsIn('open', call).flatMap(({ batchNumber }) => {
      const requests = requestsFor(call, batchNumber);
      // With `flatMap`, an empty list drops the batch from the answer.
      if (!requests.length) return [];
      // These are the caller's tasks for the whole client; the filters below cut them down to this
      // batch. `includes` compares objects, so both lists must hold the very same requests. Of
      // five requests with two own ones, two become rows and three are counted by the names
      // awaited.
      const own = visibleRequests(call, 'HR').filter((request) => waitsFor('HR', request));
      const others = requests.filter((request) => !own.includes(request));
      return {
        batchNumber,
        batchPendingApprovalCount: requests.length,
        pendingForMe: requests.filter((request) => own.includes(request)).map(taskRow),
        pendingOthers: [...Map.groupBy(others, (request) => awaited(call, request))].map(
          ([pendingOthersUserRoleName, waiting]) => ({
            pendingOthersUserRoleName,
            pendingOthersApprovalCount: waiting.length,
          }),
        ),
      };
    }),
  })),

  clientUpdSendReminderRequest: clientEnvelope<{ messageType: string; batchNumber: string }>(
    (call) => {
      const { world, session, input } = call;
      // The set keeps an account that approves several requests from getting several notices.
      // Comparing persons also leaves out the caller's other accounts.
      const approvers = new Set(
        requestsFor(call, input.batchNumber)
          .flatMap((request) => approversIn(world, request, currentStep(request)!))
          .filter(({ person }) => person !== session.account.person),
      );
      // A batch that is unknown or no longer open ends here too, as it has no requests.
      if (!approvers.size) throw new Refusal('There is nobody whom we could remind.');
      const now = new Date(world.now());
      for (const { notifications } of approvers) {
        notifications.unshift({
          userMessageId: `${now.getTime()}`,
          messageSubject: 'Requests wait for your approval',
          messageFromId: actorIn(session),
          messageSentDate: dayText(now),
          messageSentTime: now.toLocaleTimeString('en-US', { timeStyle: 'short' }),
          messageBodyHtml: `<p>Payroll batch ${input.batchNumber} waits for requests that you approve.</p>`,
          readFlag: false,
        });
      }
      return { recordUpdateStatus: ['The approvers have been reminded.'] };
    },
  ),
};

function requestsFor(call: Pick<Call, 'world' | 'client'>, batchNumber: string): ApprovalRequest[] {
  // Without a matching open run, the set of paid employees stays empty and no request passes.
  const run = runsIn('open', call).find((run) => run.batchNumber === batchNumber);
  const paid = new Set<Employee>(
    run?.timesheets.flatMap(({ rows }) => rows.map(({ payee }) => payee.employee)),
  );
  return requestsOf(call.world, call.client).filter(
    ({ employee, status }) => status === 'Pending' && paid.has(employee),
  );
}

/** The users who may act, else their role. */
function awaited({ world }: Pick<Call, 'world'>, request: ApprovalRequest): string {
  const step = currentStep(request)!;
  const names = approversIn(world, request, step).map(
    ({ firstName, lastName }) => `${firstName} ${lastName}`,
  );
  // Joining no names gives an empty text, which falls through to the role.
  return names.join(', ') || step.role;
}
