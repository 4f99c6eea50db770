/*
 * Checks how time off requests from two sources become rows, and how the report on them is read
 * and decided upon. The first test calls the plain functions with made-up replies. The others
 * drive the rendered report: `beforeEach` signs in, ticks a box and asks for the report, and each
 * test then answers the waiting calls for HR and for the supervisor itself.
 */
import { TestBed } from '@angular/core/testing';
import { MenuAccess } from '../core/access/menu-access';
import { AuthService } from '../core/session/auth-service';
import { Dialog } from '../core/ui/dialog/dialog';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { TimeOffPlanned } from './time-off-planned';
import { timeOffIn, timeOffRows } from './time-off-requests';
import type { PtoRequest } from './client-reports-pto-requests-service';

/**
 * Two days by default, the second a half one. The leave request's number is "70" followed by the
 * ID, so request "1" is leave request "701", which a message further down repeats. Whatever is in
 * `more` wins over these values.
 */
const request = (approvalId: string, more: Partial<PtoRequest> = {}): PtoRequest => ({
  approvalId,
  approvalType: 'LR',
  approvalTypeDescription: 'Time Off',
  approvalAudit: [],
  approvalStatus: 'Pending',
  leaveRequest: `70${approvalId}`,
  timeOffType: 'Vacation',
  leaveStartDate: '01/06/2027',
  leaveEndDate: '01/07/2027',
  leaveComments: '',
  leaveDates: [
    { leaveDate: '01/06/2027', voucher: '', leaveHours: '8.00' },
    { leaveDate: '01/07/2027', voucher: '', leaveHours: '4.00' },
  ],
  EmployeeId: 'E1',
  EmployeeName: 'Doe, Jane',
  employeePositionDescription: 'Cook',
  pendingFlag: true,
  approvedFlag: false,
  cancelledFlag: false,
  paidFlag: false,
  ...more,
});

// Request 1 comes from both sources and must appear once, marked as the supervisor's. The two
// without an ID must not be taken for one another, so their keys are made from the source and the
// leave request.
it('lists each day of a request once, and nothing of a request without days', () => {
  const { requests } = timeOffIn([
    { path: 'HR', body: { plannedTimeOffRequests: [request('1'), request('2')] } },
    {
      path: 'supervisor',
      body: {
        plannedTimeOffRequests: [
          request('1'),
          request('3', { leaveDates: [] }),
          request('', { leaveRequest: '81' }),
          request('', { leaveRequest: '82' }),
        ],
      },
    },
  ]);
  const rows = timeOffRows(requests);
  // A key ends in the index of the day: two days of request 1 give "1 0" and "1 1". Only the first
  // day carries the flag and the request, so the later rows are undefined there. Request 3 has no
  // days and therefore no row.
  expect(
    rows.map((row) => [row.key, row.leaveDate, row.pendingFlag, row.request?.isSupervisorTask]),
  ).toEqual([
    ['1 0', '01/06/2027', 'YES', 'YES'],
    ['1 1', '01/07/2027', undefined, undefined],
    ['2 0', '01/06/2027', 'YES', 'NO'],
    ['2 1', '01/07/2027', undefined, undefined],
    ['supervisor 81 0', '01/06/2027', 'YES', 'YES'],
    ['supervisor 81 1', '01/07/2027', undefined, undefined],
    ['supervisor 82 0', '01/06/2027', 'YES', 'YES'],
    ['supervisor 82 1', '01/07/2027', undefined, undefined],
  ]);
});

describe('Planned Time Off Requests', () => {
  let report: OpenReport<TimeOffPlanned>;
  // One mock for questions and outcomes alike, shared by the tests and so reset before each of
  // them.
  const confirm = vi.fn();

  // Compares the whole trimmed label and throws if there is none, so a missing box fails the test
  // at once.
  const box = (text: string) =>
    [...report.page.querySelectorAll('label')]
      .find((label) => label.textContent.trim() === text)!
      .querySelector('input')!;

  /** As a client user who decides for HR and for their own people. */
  beforeEach(async () => {
    // Comes before the first `inject`, after which TestBed takes no further configuration.
    provideReport(TimeOffPlanned);
    const authService = TestBed.inject(AuthService);
    vi.spyOn(authService, 'getUserType').mockReturnValue('C');
    vi.spyOn(authService, 'getEmployeeClientId').mockReturnValue('1002');
    vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessSecondary').mockReturnValue(true);
    vi.spyOn(TestBed.inject(Dialog), 'confirm').mockImplementation(confirm);
    // Every question is answered with "Yes" unless a test says otherwise, so an approval goes
    // through without another step.
    confirm.mockReset().mockResolvedValue('Yes');
    report = await OpenReport.at('/report');
    await report.settle();
    // Nothing is ticked yet, and the report can't be asked for until a status is chosen.
    expect(report.button('View Report').disabled).toBe(true);
    box('Display Pending').click();
    await report.press('View Report');
  });

  it('shows the requests that did arrive, and says that others are missing', async () => {
    // Both calls are taken before either is answered, which shows that the two sources are asked
    // side by side and not one after the other.
    const [ofHr] = report.calls('clientGetPtoRequestsRpt');
    const [ofSupervisor] = report.calls('clientGetEmpSupPtoRequestsRpt');
    expect(ofHr.fields).toMatchObject({
      displayPending: true,
      displayApproved: false,
      displayCancelled: false,
      displayPaid: false,
      timeOffStartDate: '',
      timeOffEndDate: '',
      employeeId: '',
    });
    // One source fails and the other delivers: the rows must still appear, together with a way to
    // try again.
    await ofHr.fail();
    await ofSupervisor.answer({ plannedTimeOffRequests: [request('1')] });
    expect(report.table()).toHaveLength(3);
    expect(report.button('Try again')).toBeTruthy();
  });

  // Each row names a reply, the title of the message it should lead to and its text. An empty
  // reply counts as success and gets a sentence built from the leave request's number, while
  // `responseInfo` alone is neither success nor error.
  it.each([
    ['done', { recordUpdateStatus: ['Approved.'] }, 'Success', 'Approved.'],
    ['done without a word', {}, 'Success', 'Leave request 701 was approved.'],
    ['refused', { errorMessage: ['Not your turn.'] }, 'Error', 'Not your turn.'],
    ['left open', { responseInfo: 'Ask again later.' }, 'Notice', 'Ask again later.'],
  ])('tells that an approval is %s, and reads the list again', async (_, answer, title, text) => {
    await report.calls('clientGetPtoRequestsRpt')[0].answer({
      plannedTimeOffRequests: [request('1')],
    });
    await report.calls('clientGetEmpSupPtoRequestsRpt')[0].answer({});
    box('Approved').click();
    await report.settle();
    // The question names the request on its first line, ending in the last day, and what is about
    // to happen on the second.
    expect(confirm.mock.lastCall![0].message).toMatch(/^Doe, Jane .*01\/07\/2027\nApproving /);
    const [approval] = report.calls('clientUpdateApprovalRequest');
    // `toEqual` allows no further fields. The ID sent is that of the approval, "1", and not the
    // leave request's "701".
    expect(approval.fields).toEqual({ clientId: '1002', approvalsId: '1', approveTask: true });
    await approval.answer(answer);
    // The outcome is shown through the same mock some time after the answer, hence the waiting. It
    // repeats the line about the request above the text.
    await vi.waitFor(() =>
      expect(confirm).toHaveBeenLastCalledWith(
        expect.objectContaining({
          title,
          message: `Doe, Jane (E1), Vacation, 01/06/2027 – 01/07/2027\n${text}`,
        }),
      ),
    );
    // The reading from the start was answered above, so the call found here is the new one.
    expect(report.calls('clientGetPtoRequestsRpt')).toHaveLength(1);
    // The tick only set off the approval and mustn't stay behind, whatever the outcome was.
    expect(box('Approved').checked).toBe(false);
  });
});
