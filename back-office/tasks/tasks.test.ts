import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { asking } from '../asking.ts';
import { readDay } from '../dates.ts';
import { planChange } from '../employees/change-log.ts';
import { clientBatches } from '../ledger/ledger.ts';
import type { Call } from '../operation.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { requestsOf } from './requests.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

function signIn(userId: string, clientId: string, staffId = '') {
  const session = world.openSession(world.account(userId)!, clientId);
  session.staff = world.account(staffId);
  return asking(world, session);
}

const hr = signIn('mona.many.1002', '1002');
const lena = signIn('lena.works', '1002');
const ids = (rows: { approvalsId: string }[]) => rows.map(({ approvalsId }) => approvalsId);

test('time off goes from the supervisor to HR, and each sees what waits for them', async () => {
  const { pendingApprovalTasks: waiting } = await lena('clientDashboardEmpSupPendingTasks', {
    taskType: 'PENDING',
  });
  const [{ approvalsId }] = waiting;
  const forHr = async () =>
    ids((await hr('clientDashboardPendingTasks', { taskType: 'PENDING' })).pendingApprovalTasks);
  assert.ok(!(await forHr()).includes(approvalsId));
  await lena('clientUpdateEmpSupApprovalRequest', { approvalsId, approveTask: true });
  assert.ok((await forHr()).includes(approvalsId));
  const doneBy = async (ask: typeof hr, key: EndpointKey) =>
    ids((await ask(key, { taskType: 'COMPLETED' })).completedApprovalTasks);
  assert.ok(!(await doneBy(lena, 'clientDashboardEmpSupPendingTasks')).includes(approvalsId));
  const again = await lena('clientUpdateEmpSupApprovalRequest', { approvalsId, approveTask: true });
  assert.deepEqual(again.errorMessage, ['This request waits for somebody else.']);

  const staff = signIn('mona.many.1002', '1002', 'stan.staff');
  await staff('clientUpdateApprovalRequest', { approvalsId, approveTask: true });
  const { approvalChainAudit } = await hr('clientGetApprovalRequestDetails', {
    approvalId: approvalsId,
  });
  assert.deepEqual(
    approvalChainAudit
      .map((step: Record<string, string>) => `${step['stepAction']} ${step['approverUserName']}`)
      .slice(1),
    ['APPROVED Lena Leads', 'APPROVED Stan Staff'],
  );
  assert.ok((await doneBy(hr, 'clientDashboardPendingTasks')).includes(approvalsId));
  assert.ok((await doneBy(lena, 'clientDashboardEmpSupPendingTasks')).includes(approvalsId));
});

test('a supervisor decides on time off only, and HR on everything of its client', async () => {
  const asClientUser = signIn('lena.leads', '1002');
  const { errorMessage } = await asClientUser('clientUpdateApprovalRequest', {
    approvalsId: requestsOf(world, world.client('1002')).at(-1)!.approvalsId,
    approveTask: true,
  });
  assert.deepEqual(errorMessage, ['We could not find this request.']);
  const { allPendingApprovalTasks } = await hr('clientDashboardPendingTasks', {
    taskType: 'ALL-PENDING',
  });
  const types = allPendingApprovalTasks.map((row: { approvalsType: string }) => row.approvalsType);
  assert.deepEqual([...new Set(types)].sort(), ['LR', 'PC', 'PR']);
  const stranger = await lena('clientDashboardEmpSupPendingTasks', {
    taskType: 'PENDING',
    employeeId: 'E20001',
  });
  assert.ok(stranger.errorMessage);
});

test('an approved change is made, a denied one is not, and an impossible one fails', async () => {
  const requests = requestsOf(world, world.client('1002')).filter(
    ({ type, status }) => type !== 'LR' && status === 'Pending',
  );
  const [raise, promotion] = requests;
  const { payRate } = raise.employee.compensation;
  const decide = ({ approvalsId }: typeof raise, decision: object) =>
    hr('clientUpdateApprovalRequest', { approvalsId, ...decision });
  await decide(raise, { approveTask: true });
  assert.equal(raise.employee.compensation.payRate, payRate + 1);

  const { jobCode } = promotion.employee.employment;
  assert.ok((await decide(promotion, { approveTask: false })).errorMessage);
  promotion.employee.employment.statusCode = 'TM';
  assert.match((await decide(promotion, { approveTask: true })).errorMessage[0], /has left/);
  assert.equal(promotion.employee.employment.jobCode, jobCode);
  assert.equal(promotion.status, 'Failed');
});

test('nobody has time off after the last day, also when that is still to come', async () => {
  const request = requestsOf(world, world.client('1002')).findLast(
    ({ leave, status }) => leave && status === 'Pending',
  )!;
  const { approvalsId, employee, leave } = request;
  const about = { effectiveDate: '06/19/2026' };
  const call = { world, session: { account: world.account('mona.many.1002') } } as Call<object>;
  const left = { statusCode: 'TM', statusDate: about.effectiveDate };
  assert.ok(readDay(leave!.days[0].day) > readDay(about.effectiveDate));
  planChange(call, employee, 'employment', left, about);
  const reply = await hr('clientUpdateApprovalRequest', { approvalsId, approveTask: true });
  assert.match(reply.errorMessage[0], /ends on 06\/19\/2026/);
  assert.equal(request.status, 'Failed');
});

test('a payroll waits for the people whom it pays, and reminds their approvers', async () => {
  const { pendingBatchApprovals } = await hr('clientPayrollGetPendingApprovals');
  const [{ batchNumber, batchPendingApprovalCount, pendingForMe, pendingOthers }] =
    pendingBatchApprovals;
  const others = pendingOthers.map(
    (row: { pendingOthersApprovalCount: number }) => row.pendingOthersApprovalCount,
  );
  assert.equal(
    batchPendingApprovalCount,
    others.reduce((sum: number, count: number) => sum + count, pendingForMe.length),
  );
  const { notifications } = world.account('sid.shared.1002')!;
  const before = notifications.length;
  await hr('clientUpdSendReminderRequest', { batchNumber });
  assert.equal(notifications.length, before + 1);
});

test('paid time off names the vouchers that paid it', async () => {
  const { plannedTimeOffRequests } = await hr('clientGetPtoRequestsRpt', {
    displayPaid: true,
    timeOffStartDate: '',
    leaveType: 'All',
    employeeId: '',
  });
  const vouchers = clientBatches(world, world.client('1002')).flatMap(({ vouchers }) => vouchers);
  for (const { EmployeeId, leaveDates } of plannedTimeOffRequests) {
    const hours = leaveDates.reduce(
      (sum: number, { leaveHours }: { leaveHours: string }) => sum + Number(leaveHours),
      0,
    );
    const voucher = vouchers.find(({ voucherNumber }) => voucherNumber === leaveDates[0].voucher)!;
    assert.equal(voucher.employee.employeeId, EmployeeId);
    assert.ok(voucher.earnings.some(({ absenceCode, units }) => absenceCode && units === hours));
  }
  assert.ok(plannedTimeOffRequests.length);
});

test('an employee asks for time off, which counts as planned until it is cancelled', async () => {
  const sergio = signIn('sergio.several', '1002');
  const employeeId = world.account('sergio.several')!.employeeIds['1002'];
  const estimate = async (ptoEffectiveDate = '12/31/2026') => {
    const input = { employeeId, ptoEffectiveDate };
    const reply = await sergio('clientEmployeeGetEstimateTimeOff', input);
    return Number(reply.availablePtoTypeAbsenceCodes[0].availableHours);
  };
  const before = await estimate();
  // What a year leaves over expires with it, but for forty hours.
  assert.ok(before > 40);
  assert.equal(await estimate('01/01/2027'), 40);
  const asked = await sergio('clientEmployeeSetRequestTimeOff', {
    employeeId,
    absenceCode: 'VAC',
    requestComments: '',
    leaveDatesAndHours: [
      { leaveDate: '07/03/2026', leaveHours: '8' },
      { leaveDate: '07/06/2026', leaveHours: '7.50' },
    ],
  });
  const planned = async () =>
    (await sergio('clientEmployeeGetRequestTimeOffPlanned', { employeeId })).PlannedTimeOffStatus;
  const [{ leaveRequestId, leaveRequestTotalHours }] = await planned();
  assert.match(asked.recordUpdateStatus[0], new RegExp(leaveRequestId));
  assert.equal(leaveRequestTotalHours, '15.50');
  assert.equal((before - (await estimate())).toFixed(2), leaveRequestTotalHours);
  const { pendingApprovalTasks } = await lena('clientDashboardEmpSupPendingTasks', {
    taskType: 'PENDING',
  });
  assert.equal(pendingApprovalTasks.at(-1).leaveRequest, leaveRequestId);

  const cancellation = { employeeId, leaveRequestId, leaveStatusChangeCode: 'C' };
  await sergio('clientEmployeeCancelRequestTimeOffPlanned', cancellation);
  assert.equal((await planned())[0].leaveRequestStatus, 'Cancelled');
  assert.equal(await estimate(), before);
});
