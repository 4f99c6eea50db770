/*
 * Shows the planned time off of employees as a report and lets the user approve or cancel a
 * request in it. A search turns the filters into one question, which `ask` sends on the approver's
 * paths; `timeOffIn` joins the answers and `timeOffRows` spreads each request over its days, for
 * the grid and the export alike. A ticked box goes to `change`, which has the user confirm, and
 * then to `decide`, which sends the decision, renews the list and tells the outcome. The path on
 * which a request was read stays with it as `isSupervisorTask` and later picks the call that
 * changes it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, viewChild } from '@angular/core';
import { map } from 'rxjs';
import { withRetry } from '../core/back-office/reply';
import { saver } from '../core/back-office/save';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { ReplyBox } from '../core/messages/reply-box';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';
import type { GridCellClick, GridColumn } from '../core/ui/data-grid/column';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { GridCell, GridDetail } from '../core/ui/data-grid/templates';
import { Dialog } from '../core/ui/dialog/dialog';
import { LastPress } from '../core/ui/dialog/last-press';
import { RecordFields, type RecordField } from '../core/ui/field/record-fields';
import { Icon } from '../core/ui/icon/icon';
import { joined } from '../core/ui/text/texts';
import { SAY } from '../core/ui/words';
import { CheckBoxes } from '../reporting/report-screen/filters/check-boxes';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { FreeText } from '../reporting/report-screen/filters/free-text';
import {
  alreadyRead,
  defineReport,
  gridColumn,
  type ScreenColumn,
  type Values,
} from '../reporting/report-screen/report';
import { ReportResult } from '../reporting/report-screen/report-result';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { TableExports, type TableExport } from '../reporting/report-screen/table-exports';
import { ApprovalChain } from './approval-chain';
import { reportParent } from './approval-reports';
import { Approver } from './approver';
import { ClientReportsPtoRequestsService } from './client-reports-pto-requests-service';
import { askOn } from './paths';
import { TasksService } from './tasks-service';
import {
  openedTask,
  subjectOf,
  timeOffIn,
  timeOffRows,
  type TimeOffRequest,
  type TimeOffRow,
} from './time-off-requests';

/**
 * A request and its row share these four names, but not the values: `change` tests the flags of
 * the request for truth, while `isLocked` compares those of the row with 'YES'. Rows for the
 * further days of a request have none of them.
 */
type State = 'pendingFlag' | 'approvedFlag' | 'cancelledFlag' | 'paidFlag';

/** Who is going to be off. The user approves or cancels a request by ticking its box. */
@Component({
  selector: 'app-reports-time-off-planned',
  imports: [
    DataGrid,
    GridCell,
    GridDetail,
    Icon,
    NgTemplateOutlet,
    RecordFields,
    ReplyBox,
    ReportResult,
    ReportScreen,
    TableExports,
  ],
  templateUrl: './time-off-planned.html',
  styles: `
    app-data-grid {
      --grid-cell-padding: 0.375rem 0.4375rem;

      font-size: 0.875rem;
    }
  `,
})
export class TimeOffPlanned {
  private readonly approver = inject(Approver);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);
  protected readonly say = inject(SAY);
  private readonly requestsService = inject(ClientReportsPtoRequestsService);
  private readonly tasksService = inject(TasksService);
  /**
   * A required query throws when it is read before the view exists, so this is read in callbacks
   * that run later, never in a field's initial value.
   */
  private readonly screen = viewChild.required(ReportScreen);

  private readonly codes = codeLists(inject(ClientAvailableCodesService).getClientAbsenceCodes);
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  /**
   * Read once, when the component is created. It decides both whether vouchers look like links and
   * whether a click on one does anything, so the two can't disagree.
   */
  private readonly showsPay = this.authService.getShowPayRate();

  private readonly filters = {
    states: new CheckBoxes({
      displayPending: 'Display Pending',
      displayApproved: 'Display Approved',
      displayCancelled: 'Display Cancelled',
      displayPaid: 'Display Paid',
    }).clearing(),
    dates: new DateRange().orNone().clearing(),
    leaveType: new Choice({
      label: 'Leave Type',
      placeholder: 'Select Absence Code',
      // A function, because the codes may not have arrived when the filters are built; `codes()`
      // is undefined until then.
      items: () =>
        withAll(
          { absenceCode: 'All', absenceCodeDescription: 'ALL' },
          this.codes()?.availableAbsenceCodes,
        ),
      code: 'absenceCode',
      text: 'absenceCodeDescription',
      // The user may leave this empty: `ask` then sends an empty leave type, and the export leaves
      // the line out.
      isRequired: () => false,
    }).clearing(),
    employeeId: new FreeText('Employee ID').clearing(),
  };

  protected readonly report = defineReport({
    title: 'Planned Time Off Requests',
    parent: reportParent(),
    filters: this.filters,
    // The rows are built once per answer, with the filters of that very search, so the heading of
    // the export fits its rows. The export gets them before `rows` below thins them out: on a
    // phone, a request of three days is one row in the grid but three in the export.
    request: (filters) =>
      this.ask(filters).pipe(
        map((answers) => {
          const { requests, message } = timeOffIn(answers);
          // A request of three days gives three rows, of which the first alone carries `request`.
          // The filter for phones and the click on a voucher both test for it.
          const rows = timeOffRows(requests);
          return alreadyRead({
            rows,
            message: withRetry(message, () => this.screen().renew()),
            table: this.exported(rows, filters),
          });
        }),
      ),
    // A phone shows all days in the opened row.
    rows: ({ read }) => read?.().rows.filter(({ request }) => request || !this.isMobileOrTablet),
  });

  /**
   * One list for two uses: the export takes it as it stands, and the wide grid maps it with
   * `gridColumn`. It has to stay above `shownColumns`, since fields get their values in the order
   * in which they are declared.
   */
  private readonly columns: ScreenColumn<TimeOffRow>[] = [
    { title: 'Employee ID', dataKey: 'EmployeeId', grid: { caption: 'Employee\nID' } },
    { title: 'Employee Name', dataKey: 'EmployeeName', grid: { wrap: true, names: true } },
    { title: 'Position', dataKey: 'employeePositionDescription', grid: { wrap: true } },
    { title: 'Time Off Type', dataKey: 'timeOffType', grid: { caption: 'Time Off\nType' } },
    { title: 'Pending', dataKey: 'pendingFlag' },
    { title: 'Approved', dataKey: 'approvedFlag' },
    { title: 'Cancelled', dataKey: 'cancelledFlag' },
    { title: 'Paid', dataKey: 'paidFlag' },
    { title: 'Start Date', dataKey: 'leaveStartDate' },
    { title: 'End Date', dataKey: 'leaveEndDate' },
    { title: 'Comments', dataKey: 'leaveComments', grid: { wrap: true } },
    { title: 'Leave Date(s)', dataKey: 'leaveDate', grid: { caption: 'Leave\nDate(s)' } },
    {
      title: 'Voucher',
      dataKey: 'leaveDateVoucher',
      hideColumn: this.authService.getUserType() === 'E',
      grid: { link: this.showsPay },
    },
    {
      title: 'Leave Hours',
      dataKey: 'leaveDateHours',
      grid: { caption: 'Leave\nHours', align: 'right' },
    },
  ];
  /**
   * Reads a field that is declared further down. That works because a computed value is first
   * worked out when something reads it, after the fields are set.
   */
  protected readonly gridColumns = computed(() =>
    this.shownColumns.map((column) => ({ ...column, caption: this.say(column.caption!) })),
  );
  /**
   * Columns with an `id` instead of a `field` show nothing of the row that could be searched, so
   * they name the text for it themselves. The choice between the two layouts is made once, when
   * the component is created.
   */
  private readonly shownColumns: GridColumn<TimeOffRow>[] = this.isMobileOrTablet
    ? [
        { id: 'type', caption: 'Type', searchBy: ({ searched }) => searched },
        { field: 'EmployeeName', caption: 'Employee Name', names: true },
      ]
    : [
        ...this.columns.map(gridColumn),
        { id: 'chain', caption: 'Approval\nChain', searchBy: ({ searched }) => searched },
      ];
  protected readonly summary: RecordField<TimeOffRow>[] = [
    { label: 'Employee ID:', field: 'EmployeeId' },
    { label: 'Position:', field: 'employeePositionDescription' },
    { label: 'Start Date:', field: 'leaveStartDate' },
    { label: 'End Date:', field: 'leaveEndDate' },
  ];
  /**
   * `exported` goes through this list too: a state that is missing here would reach the export
   * untranslated.
   */
  protected readonly boxes: { state: State; text: string }[] = [
    { state: 'pendingFlag', text: 'Pending' },
    { state: 'approvedFlag', text: 'Approved' },
    { state: 'cancelledFlag', text: 'Cancelled' },
    { state: 'paidFlag', text: 'Paid' },
  ];

  protected readonly saving = saver(undefined, { isTyped: false });

  /**
   * Both paths get the same filters, but the employee looked for is `employeeId` for HR and
   * `ptoEmployeeId` for a supervisor. HR's question also names the client.
   */
  private ask({ dates, leaveType, employeeId, states }: Values<typeof this.filters>) {
    const question = {
      ...states,
      timeOffStartDate: dates.dateStart,
      timeOffEndDate: dates.dateEnd,
      leaveType: leaveType?.absenceCode ?? '',
    };
    return askOn(this.approver.timeOffPaths(), (path) =>
      path === 'HR'
        ? this.requestsService.getPtoRequestsRptData({
            clientId: this.authService.getClientID(),
            ...question,
            employeeId,
          })
        : this.requestsService.getEmpSupPtoRequestsRptData({
            ...question,
            ptoEmployeeId: employeeId,
          }),
    );
  }

  /**
   * Copies each row before it translates the flags. The grid's own rows must keep the plain 'YES'
   * and 'NO', because `isLocked` compares with them. Further days have no flags and get an empty
   * text.
   */
  private exported(rows: TimeOffRow[], filters: Values<typeof this.filters>): TableExport {
    const { states, dates, leaveType, employeeId } = filters;
    const line = (label: string, text: string) => `${this.say(label)}: ${text}`;
    const shown = (label: string, state: keyof typeof states) =>
      line(label, this.say(states[state] ? 'YES' : 'NO'));
    // `filterText` has four lines at most, as `filterLineCount` says: two with the display flags,
    // one with the dates, and one that leave type and employee share.
    return {
      title: 'Planned Time Off Requests',
      sheetTitle: 'Paid Time Off Requests',
      rows: rows.map((row) => ({
        ...row,
        ...Object.fromEntries(this.boxes.map(({ state }) => [state, this.say(row[state] ?? '')])),
      })),
      columns: this.columns,
      fontSize: 7,
      filterLineCount: 4,
      filterText:
        `${shown('Display Pending', 'displayPending')}\t ${shown('Display Cancelled', 'displayCancelled')}\n` +
        `${shown('Display Approved', 'displayApproved')}\t ${shown('Display Paid', 'displayPaid')}\n` +
        (dates.dateStart &&
          `${line('Start Date', dates.dateStart)}\t ${line('End Date', dates.dateEnd)}\n`) +
        (leaveType ? `${line('Leave Type', leaveType.absenceCodeDescription)}\t` : '') +
        (employeeId && line('Employee ID', employeeId)),
    };
  }

  /**
   * A box can't be ticked for "Paid", for a state that the request already has, or for anything
   * once it is paid. An approved, unpaid request thus has "Approved" locked and "Cancelled" open.
   * A cancelled one isn't locked as a whole; `change` answers there with an explanation.
   */
  protected isLocked(row: TimeOffRow, state: State): boolean {
    return state === 'paidFlag' || row[state] === 'YES' || row.paidFlag === 'YES';
  }

  /**
   * The order of the cases matters: a cancelled request is turned down before the wanted state is
   * looked at. Ticking "Pending" on a request that is neither cancelled nor approved does nothing.
   */
  protected async change(request: TimeOffRequest, state: State): Promise<void> {
    const { cancelledFlag, approvedFlag, leaveRequest } = request;
    if (cancelledFlag) {
      await this.tell(
        'Error',
        'You cannot change the status of a cancelled Leave Request. A new Leave Request is required.',
      );
    } else if (state !== 'pendingFlag') {
      // Whatever is neither pending nor approved counts as a cancellation from here on, so
      // 'paidFlag' must not get this far. `isLocked` returns true for it whatever the row holds.
      const isApproval = state === 'approvedFlag';
      const answer = await this.dialog.confirm({
        title: 'Confirm',
        message: this.about(
          request,
          isApproval
            ? this.say(
                'Approving leave request {{leaveRequest}} will remove this item from the Approvals Pending screen. Do you wish to continue?',
                { leaveRequest },
              )
            : this.say(
                'Cancelling leave request {{leaveRequest}} will remove this item from the Approvals Pending screen and a new Leave Request will be required. Do you wish to continue?',
                { leaveRequest },
              ),
        ),
      });
      // With any other answer nothing is sent, and the list stays as it is.
      if (answer === 'Yes') await this.decide(request, isApproval);
    } else if (approvedFlag) {
      await this.tell('Error', "Cannot change status from 'Approved' to 'Pending'.");
    }
  }

  /**
   * Sends the decision and tells how it went. A result in `saved` means success; without one, the
   * saver's message holds the reason.
   */
  private async decide(request: TimeOffRequest, isApproval: boolean): Promise<void> {
    const saved = await this.saving.send(
      isApproval ? this.approval(request) : this.cancellation(request),
    );
    const message = this.saving.message();
    // The user has left, or changed the company.
    if (!saved && !message) return;
    // Comes before the outcome is told and also after a refusal, so the list is read again in
    // either case, while the dialog is open.
    this.screen().renew();
    const { leaveRequest } = request;
    const done = isApproval
      ? this.say('Leave request {{leaveRequest}} was approved.', { leaveRequest })
      : this.say('Leave request {{leaveRequest}} was cancelled.', { leaveRequest });
    const tell = (title: string, text: string) => this.tell(title, this.about(request, text));
    // The back office's own text wins over `done`. A reply of type 'info' is titled "Notice", any
    // other success "Success".
    if (saved) await tell(saved.type === 'info' ? 'Notice' : 'Success', saved.text || done);
    else if (message?.outcome === 'failed') {
      // A failed call gets a general text, a refusal its own. The `!` below holds because the
      // method has returned already if there was neither a result nor a message.
      await tell('Error', 'Something went wrong. Please try again later.');
    } else await tell('Error', message!.text);
  }

  /**
   * Answers on the path that the request came by. A supervisor's decision goes without an employee
   * id, HR's with the client.
   */
  private approval({ approvalId: approvalsId, isSupervisorTask }: TimeOffRequest) {
    const decision = { approvalsId, approveTask: true };
    return isSupervisorTask === 'YES'
      ? this.tasksService.updateEmployeeSupervisorApprovalRequestData(decision)
      : this.tasksService.updateApprovalRequestData({
          clientId: this.authService.getEmployeeClientId(),
          ...decision,
        });
  }

  /**
   * Names the leave request and not the approval, so a request that has no approval can be
   * cancelled as well.
   */
  private cancellation({ leaveRequest, EmployeeId, isSupervisorTask }: TimeOffRequest) {
    const change = { leaveStatusChangeCode: 'C', leaveRequestId: leaveRequest } as const;
    return isSupervisorTask === 'YES'
      ? this.requestsService.updateCancelledEmpSupRequestData(change)
      : this.requestsService.updateCancelledRequestData({
          clientId: this.authService.getEmployeeClientId(),
          employeeId: EmployeeId,
          ...change,
        });
  }

  /** The list shows no numbers of requests. */
  private about(request: TimeOffRequest, text: string): string {
    return `${subjectOf(request)}\n${this.say(text)}`;
  }

  private tell(title: string, message: string): Promise<unknown> {
    return this.dialog.confirm({ title, message, buttons: ['Close'], closable: true });
  }

  protected openChain(request: TimeOffRequest): void {
    const inputs = { selApprovalInfo: openedTask(request) };
    this.dialog.open(ApprovalChain, { size: 'xl', inputs });
  }

  /**
   * Opens the pay stub behind a voucher. Clicks on other columns, by users who may not see pay, or
   * on rows without a request or voucher end at the first test; that includes the further days of
   * a request.
   */
  protected async onCellClick({ row, column }: GridCellClick<TimeOffRow>): Promise<void> {
    const { request, leaveDateVoucher: voucherNumber } = row;
    if (column !== 'leaveDateVoucher' || !this.showsPay || !request || !voucherNumber) return;
    // Loaded on the first click, which keeps the pay stub out of this screen's own code.
    const loading = import('../employees/pay-stub/pay-stub-summary');
    const file = await this.lastPress.waitFor(loading);
    if (!file) return;
    const { EmployeeId: employeeId, EmployeeName } = request;
    // The name is state that the whole session shares. It has to be read before the next line
    // replaces it with the clicked employee for the time of the dialog.
    const heading = this.authService.getEmployeeNameandId();
    this.authService.setEmployeeNameandId(joined(' - ', EmployeeName, employeeId));
    const inputs = { selectedPayStub: { voucherNumber }, employeeId };
    await this.dialog.open(file.PayStubSummary, { size: 'xl', inputs }).closed;
    // Waits for the dialog to close. Without it, the session would go on with the name of the
    // employee whose stub was opened.
    this.authService.setEmployeeNameandId(heading);
  }
}
