/*
 * Exercises how received rows become tasks, details and audit steps, and then which requests
 * Approver sends and what it makes of the replies. The table tests at the top call plain functions
 * and need no injector. Inside the describe block each test calls signIn first, because that sets
 * up the TestBed and fills the shared http and approver. A test then subscribes, which sends the
 * requests, takes them from the testing controller, and checks their bodies or flushes replies.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MenuAccess } from '../core/access/menu-access';
import { defaultText } from '../core/messages/display-alert-message-service';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';
import { approvalTask, tasksIn, type ReceivedTask, type Tasks } from './approval-task';
import { Approver } from './approver';
import { auditSteps, detailRows, type ReceivedStep } from './request-details';

/**
 * A complete pending row for time off. What is passed in more is spread last, so it replaces any
 * of these defaults.
 */
const received = (approvalsId: string, more: Partial<ReceivedTask> = {}): ReceivedTask => ({
  approvalsId,
  approvalsType: 'LR',
  approvalsTypeDescription: 'Time Off',
  approvalsEmployeeId: 'E1',
  approvalsReference: 'Doe, Jane',
  approvalsDate: '01/02/2026',
  approvalsTime: '09:00 AM',
  approvalStatus: 'Pending',
  pendingApproverStep: 'HR',
  approvalCompletedBy: '',
  leaveRequest: '',
  ...more,
});

// The heading name matches "Time Off" exactly, while the listed name is put in capitals before it
// is compared. So "time off" stays as it is in the heading, yet is listed as "TIME OFF REQUEST".
it.each([
  ['Time Off', 'Time Off Request', 'TIME OFF REQUEST'],
  ['time off', 'time off', 'TIME OFF REQUEST'],
  ['Termination', 'Termination', 'TERMINATION'],
  [null, 'Request', 'REQUEST'],
])('names the type "%s"', (approvalsTypeDescription, approvalTypeName, listed) => {
  expect(approvalTask({ ...received('1'), approvalsTypeDescription }, 'HR')).toMatchObject({
    approvalTypeName,
    approvalsTypeDescription: listed,
    approvalsDateTime: '01/02/2026 09:00 AM',
  });
});

// Request 1 comes on both paths. While pending it stays twice, since each path waits for its own
// decision. In the two lists of finished requests it stands once: at the place of HR's copy, but
// with the supervisor's content, hence "1 YES" before "2 NO".
it.each([
  ['PENDING', 'pendingApprovalTasks', ['1 NO', '2 NO', '1 YES']],
  ['COMPLETED', 'completedApprovalTasks', ['1 YES', '2 NO']],
  ['ALL', 'requestsProcessedReport', ['1 YES', '2 NO']],
] as const)('joins two lists that are %s', (type, list, expected) => {
  const { tasks, message } = tasksIn(type, [
    { path: 'HR', body: { [list]: [received('1'), received('2')] } },
    { path: 'supervisor', body: { [list]: [received('1')] } },
  ]);
  expect(tasks.map((task) => `${task.approvalsId} ${task.isSupervisorTask}`)).toEqual(expected);
  // Keys start with the path, so "HR 1" and "supervisor 1" differ although the id is the same.
  expect(new Set(tasks.map(({ key }) => key)).size).toBe(tasks.length);
  expect(message).toBeUndefined();
});

// Members without a label of their own, such as unknown, give no row. The denial comment shows
// only when the status is denied, so the "No" of the approved raise is dropped. Type XX shows just
// the employee, whereas an empty type also lets the hours and the reason through.
it.each([
  [
    'a raise that was approved',
    {
      approvalEmployeeId: 'E1',
      approvalEmployeeName: 'Doe, Jane',
      unknown: 'x',
      approvalDeniedComment: 'No',
      currentPayRate: '20.00',
      currentPayPeriodDescription: 'Hour',
      newPayRate: '21.00',
      newPayPeriodDescription: 'Hour',
    },
    ['PR', 'Approved'],
    ['Employee: E1 Doe, Jane', 'Current Pay Rate: 20.00 Hour', 'New Pay Rate: Hour 21.00'],
  ],
  [
    'a termination that was denied',
    { approvalDeniedComment: 'Not<br>now', approvalFailedMessage: 'Gone', lastDayWorked: 'x' },
    ['TE', 'denied'],
    ['Last Day Worked: x', 'Reason for Denial: Not\nnow'],
  ],
  ['an unknown type', { approvalEmployeeId: 'E1' }, ['XX', 'Pending'], ['Employee: E1']],
  [
    'a request that lacks its type',
    { approvalEmployeeId: 'E1', leaveHours: '8.00', reasonDescription: 'Moved' },
    ['', 'Pending'],
    ['Employee: E1', 'Hours: 8.00', 'Reason: Moved'],
  ],
] as const)('tells the details of %s', (_, record, [type, status], expected) => {
  const rows = detailRows(record, type, status);
  expect(rows.map((row) => `${row.approvalDescription}: ${row.approvalValue}`)).toEqual(expected);
});

it.each([
  ['APPROVED', [{ roleUserName: 'Ann' }], 'Bob'],
  ['WAITING', [{ roleUserName: 'Ann' }, { roleUserName: 'Al' }], 'Ann , Al'],
  ['REVIEWING', [], 'HR Approver'],
])('tells who acts in a step that is %s', (stepAction, usersWaitingForRoleStep, expected) => {
  // Bob is set in all three cases, so the last two also prove that a step still open doesn't name
  // him.
  const step = { stepAction, usersWaitingForRoleStep, approverUserName: 'Bob' };
  const [{ auditCompletedBy }] = auditSteps([
    { ...step, stepRole: 'HR Approver' } as unknown as ReceivedStep,
  ]);
  expect(auditCompletedBy).toBe(expected);
});

describe('Approver', () => {
  const hr = 'clientId';
  const supervisor = 'employeeId';
  let http: HttpTestingController;
  let approver: Approver;

  // Each getter returns a different id, so a request body reveals which one was asked: 1001 or
  // 1002 for the client, E7 or E9 for the employee. The providers come first because the TestBed
  // can't be configured once something has been injected.
  function signIn(userType: 'C' | 'E', rights: string[]) {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    const authService = TestBed.inject(AuthService);
    vi.spyOn(authService, 'getUserType').mockReturnValue(userType);
    vi.spyOn(authService, 'getClientID').mockReturnValue('1001');
    vi.spyOn(authService, 'getEmployeeClientId').mockReturnValue('1002');
    vi.spyOn(authService, 'getEmployeeID').mockReturnValue('E7');
    vi.spyOn(authService, 'getCswLoggedInUserEmployeeProfileObj').mockReturnValue({
      eswUserId: '',
      employeeId: 'E9',
    });
    const menuAccess = TestBed.inject(MenuAccess);
    vi.spyOn(menuAccess, 'isAllowAccessSecondary').mockImplementation((_, code) =>
      rights.includes(code),
    );
    http = TestBed.inject(HttpTestingController);
    approver = TestBed.inject(Approver);
  }

  // An empty string means that the body names neither client nor employee, as when a supervisor
  // alone asks for ALL. ALL-PENDING goes to HR only, even for a user who also supervises.
  it.each([
    ['C', ['PTOSUPAPPROVALSUB', 'STATUSAPPROVALSUB'], 'PENDING', [hr, supervisor]],
    ['C', ['PTOSUPAPPROVALSUB'], 'COMPLETED', [supervisor]],
    ['C', ['STATUSAPPROVALSUB'], 'COMPLETED', [hr]],
    ['C', ['PTOSUPAPPROVALSUB', 'STATUSAPPROVALSUB'], 'ALL-PENDING', [hr]],
    ['C', ['PTOSUPAPPROVALSUB'], 'ALL', ['']],
    ['E', [], 'PENDING', [supervisor]],
    ['E', [], 'ALL', ['']],
  ] as const)('asks as a user "%s" with %j for what is %s', (userType, rights, taskType, asked) => {
    signIn(userType, [...rights]);
    approver.tasks({ taskType }).subscribe();
    const bodies = http.match(() => true).map(({ request }) => request.body.JSONIN);
    expect(bodies.map((body) => [hr, supervisor].find((name) => name in body) ?? '')).toEqual(
      asked,
    );
  });

  it('shows the tasks that did arrive, and says why others are missing', () => {
    signIn('C', ['PTOSUPAPPROVALSUB', 'PTOAPPROVALSUB']);
    const answer = (first: object | undefined, second: object) => {
      let tasks: Tasks | undefined;
      approver.tasks({ taskType: 'PENDING' }).subscribe((answered) => (tasks = answered));
      // Matching also removes the requests from the controller, so each call of answer sees only
      // its own two, HR's first as in paths().
      const [ofHr, ofSupervisor] = http.match(() => true);
      if (first) ofHr.flush({ JSONOUT: { responseBody: first } });
      else ofHr.flush('', { status: 500, statusText: 'Failed' });
      ofSupervisor.flush({ JSONOUT: { responseBody: second } });
      return [tasks?.tasks.length, tasks?.message?.type, tasks?.message?.text];
    };
    const one = { pendingApprovalTasks: [received('1')] };
    expect(answer(undefined, one)).toEqual([1, 'warning', defaultText]);
    expect(answer(one, { errorMessage: ['Closed.'] })).toEqual([1, 'warning', 'Closed.']);
    expect(answer({ responseInfo: 'None.' }, one)).toEqual([1, 'info', 'None.']);
    // Both replies hold request 1, and pending tasks aren't merged, so two are counted.
    expect(answer(one, one)).toEqual([2, undefined, undefined]);
  });

  // Decisions for HR carry the client id 1002, not the 1001 with which lists are asked for.
  it.each([
    ['C', 'HR', { clientId: '1002' }],
    ['C', 'supervisor', { employeeId: 'E9' }],
    ['E', 'supervisor', { employeeId: 'E7' }],
  ] as const)('decides as a user "%s" on the path of %s', (userType, path, identity) => {
    signIn(userType, []);
    const task = approvalTask(received('5'), path);
    approver.decide(task).subscribe();
    // Giving a reason is what turns the decision into a denial. Both kinds of line break in it
    // become <br>.
    approver.decide(task, 'Not\r\nnow\nplease').subscribe();
    const bodies = http.match(() => true).map(({ request }) => request.body.JSONIN);
    expect(bodies).toEqual([
      { sessionToken: null, ...identity, approvalsId: '5', approveTask: true },
      {
        sessionToken: null,
        ...identity,
        approvalsId: '5',
        approveTask: false,
        denyComment: 'Not<br>now<br>please',
      },
    ]);
  });

  // A null reply stands for the gateway timeout: the decision may have counted, so the search
  // begins anew all the same. Only a refusal that was actually received prevents this for an
  // approved ST.
  it.each<[string, boolean, string, string | undefined, object | null]>([
    ['a granted change of status', true, 'ST', undefined, {}],
    ['a change of status that may be granted', true, 'ST', undefined, null],
    ['a refused decision', false, 'ST', undefined, { errorMessage: ['Not your turn.'] }],
    ['a denial', false, 'ST', 'Too early', {}],
    ['granted leave', false, 'LR', undefined, {}],
  ])('lets the employee search begin anew after %s: %s', (_, isChanged, type, reason, reply) => {
    signIn('C', []);
    const changed = vi.fn();
    TestBed.inject(SvSessionService).employeesChanged.subscribe(changed);
    const task = approvalTask(received('5', { approvalsType: type }), 'HR');
    // The timeout reaches this subscriber as an error; without a handler RxJS would report it as
    // unhandled.
    approver.decide(task, reason).subscribe({ error: () => undefined });
    const request = http.expectOne(() => true);
    if (reply) request.flush({ JSONOUT: { responseBody: reply } });
    else request.flush(null, { status: 504, statusText: 'Gateway Timeout' });
    expect(changed).toHaveBeenCalledTimes(isChanged ? 1 : 0);
  });
});
