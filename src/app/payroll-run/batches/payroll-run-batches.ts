import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import {
  ActivatedRoute,
  Router,
  RouterLink,
  type NavigationBehaviorOptions,
} from '@angular/router';
import { MenuAccess } from '../../core/access/menu-access';
import { inTime, Sending } from '../../core/back-office/sending';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog } from '../../core/ui/dialog/dialog';
import { LastPress } from '../../core/ui/dialog/last-press';
import { PayrollTsFiltersService } from '../filters/payroll-ts-filters-service';
import { HoursImport } from '../import/hours-import';
import { PayrollApprovalService } from '../payroll-approval/payroll-approval-service';
import type { PayrollApprovalBatchRow } from '../run-state/approval-batches';
import { isOffCycle, type PayrollBatch, type Roster } from '../run-state/batches';
import { ChargeCodes } from '../run-state/charge-codes';
import { PayrollService } from '../run-state/payroll-service';
import { BatchCard, columnWidths } from './batch-card';
import { BatchLists } from './batch-lists';
import { BatchStatus } from './batch-status';
import { OffCycleCommand } from './off-cycle-command';
import { allowedActions, type RowActionId } from './row-actions';

/** The entry of a payroll run: the client's batches by their stage. The dashboard shows less of it. */
@Component({
  selector: 'app-payroll-run-batches',
  imports: [
    BatchCard,
    BatchStatus,
    BeingSaved,
    DataGrid,
    FormatDatePipe,
    GlobalDisplayMessage,
    GridCell,
    NothingHere,
    OffCycleCommand,
    PageHeading,
    ReplyBox,
    RouterLink,
    TelvaroLoader,
  ],
  providers: [BatchLists],
  templateUrl: './payroll-run-batches.html',
  styleUrl: './payroll-run-batches.scss',
  host: { '[class.dashboard]': 'isDashboard()' },
})
export class PayrollRunBatches implements OnInit {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly payrollTsFiltersService = inject(PayrollTsFiltersService);
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);
  private readonly hoursImport = inject(HoursImport);
  private readonly router = inject(Router);
  private readonly sending = inject(Sending);
  protected readonly payrollService = inject(PayrollService);
  private readonly codes = inject(ChargeCodes);
  protected readonly payrollApprovalService = inject(PayrollApprovalService);
  protected readonly lists = inject(BatchLists);

  readonly isDashboard = input(false, { transform: booleanAttribute });

  protected readonly securityFlags = {
    openPayrolls: this.may('DIRECTSUBMITSUB'),
    isManualBatch: this.may('MANUALBATCHSUB'),
    isManualCheck: this.may('MANUALCHECKSUB'),
    isPayrollApproval: this.may('PAYROLLAPPROVALSUB'),
    isTimeSheetImport: this.may('TIMEIMPORTSUB'),
  };
  protected readonly actionsOf = allowedActions();

  /** The manual check isn't one of the client's batches. */
  protected readonly batches = computed(() =>
    this.payrollService.batches().filter(({ isManual }) => !isManual),
  );

  protected readonly approvalLists = computed(() => [
    {
      title: 'Last Approved Payrolls',
      label: 'Last approved payrolls',
      isWaiting: false,
      rows: this.payrollApprovalService.availablePayrollApprovalBatchsCompleted(),
      columns: this.approvalColumns(false),
    },
    {
      title: 'Payroll Review',
      label: 'Payrolls waiting for your approval',
      isWaiting: true,
      rows: this.payrollApprovalService.availablePayrollApprovalBatchs(),
      columns: this.approvalColumns(true),
    },
  ]);

  /** Who only reviews payrolls would else see an empty page; the open ones tell it themselves. */
  protected readonly hasNothing = computed(
    () =>
      !this.securityFlags.openPayrolls &&
      !this.lists.approval.isLoading() &&
      !this.lists.messages().approval &&
      !this.payrollApprovalService.availablePayrollApprovalBatchs().length &&
      !this.payrollApprovalService.availablePayrollApprovalBatchsCompleted().length,
  );

  protected readonly isLoading = computed(
    () => !this.batches().length && this.lists.open.isLoading(),
  );
  /** A roster is being opened. */
  protected readonly isOpening = signal(false);
  /** Its employees are on their way, which may take long. */
  protected readonly isReading = signal(false);
  private opening?: Promise<void>;
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    this.destroyRef.onDestroy(() => this.payrollService.stopOpening());
    const query = inject(ActivatedRoute).snapshot.queryParamMap;
    if (query.get('dlnkAction')?.toUpperCase() === 'PAYROLLREVIEW') {
      effect(() => {
        const waiting = this.payrollApprovalService.availablePayrollApprovalBatchs();
        const linked = waiting.find(
          ({ batchNumber }) => batchNumber === query.get('dlnkBatchNumber'),
        );
        if (linked) this.review(linked, { replaceUrl: true });
      });
    }
  }

  ngOnInit(): void {
    this.authService.setSelectedPayrollApprovalBatchNum(null);
    this.payrollTsFiltersService.initFilterVariables();

    if (this.securityFlags.openPayrolls) {
      this.loadOpenAnew();
      this.lists.inProgress.read();
    }
    if (this.securityFlags.isPayrollApproval) this.lists.approval.read();
    this.lists.payCodes.read();
    if (!this.isDashboard()) this.codes.initDivDepJobLocShiftPrj();
    this.codes.initEquivalentHoursWorkedData();
  }

  /** Nothing can be done with the former list, which may no longer be true. */
  private loadOpenAnew(): void {
    this.payrollService.batches.set([]);
    this.lists.loadOpen();
  }

  protected act({ id, roster }: { id: RowActionId; roster: Roster }): void {
    // A question may come first: a second press would ask it twice.
    if (id === 'Open') {
      this.opening ??= this.openWithHours(roster).finally(() => (this.opening = undefined));
    }
    if (id === 'Download') this.download(roster);
    if (id === 'CustomDownload') this.downloadChosen(roster);
    if (id === 'Notes') this.openNotes({ roster });
  }

  private async download(roster: Roster): Promise<void> {
    const file = await this.lastPress.waitFor(import('../timesheet-export/timesheet-export'));
    if (file) this.dialog.open(file.TimesheetExport, { inputs: { roster } });
  }

  private async downloadChosen(roster: Roster): Promise<void> {
    const loading = import('../timesheet-export/custom-timesheet-export');
    const file = await this.lastPress.waitFor(loading);
    if (file) this.dialog.open(file.CustomTimesheetExport, { size: 'lg', inputs: { roster } });
  }

  protected async openNotes(inputs: { batch: PayrollBatch } | { roster: Roster }): Promise<void> {
    const file = await this.lastPress.waitFor(import('../notes/batch-notes'));
    if (file) this.dialog.open(file.BatchNotes, { inputs });
  }

  protected async importTimesheets(): Promise<void> {
    await this.hoursImport.fromFile();
    this.loadWithCodes();
  }

  /** The hours of the time vendor come first, where they wait for their import. */
  private async openWithHours(listed: Roster): Promise<void> {
    const { hoursImport } = this;
    // By now a colleague may have imported them, or they are on their way: the user left their import.
    const latest = async (): Promise<Roster | undefined> => {
      this.isOpening.set(true);
      await inTime(Promise.all(this.sending.changes).then(() => this.lists.loadOpen()));
      this.isOpening.set(false);
      if (this.destroyRef.destroyed) return undefined;
      return this.payrollService.getRoster(listed.batchNumber, listed.id) ?? listed;
    };
    const roster = hoursImport.offersHours(listed) ? await latest() : listed;
    if (!roster) return;
    if (!hoursImport.offersHours(roster) || (await hoursImport.fromVendor(latest))) {
      await this.openRoster(roster);
    } else {
      this.loadWithCodes();
    }
  }

  /** Codes may have been created on the way. */
  private loadWithCodes(): void {
    this.lists.loadOpen();
    this.codes.initDivDepJobLocShiftPrj();
  }

  /** Reads the employees of a roster and goes to the step that it has reached. */
  protected async openRoster(roster: Roster): Promise<void> {
    this.lists.message.resetGlobalMessage();
    this.isReading.set(true);
    const { isOpen, refusal } = await this.payrollService.openRoster(roster);
    this.isReading.set(false);
    if (refusal) {
      this.lists.message.setGlobalMessage(true, refusal.type, refusal.text);
      // Somebody else may have submitted it.
      this.lists.loadOpen();
    }
    if (!isOpen) return;
    this.lists.stop();
    if (this.isDashboard()) this.codes.initDivDepJobLocShiftPrj();
    this.router.navigateByUrl(this.payrollService.getCurrentStep(roster.batchNumber, roster.id));
  }

  protected review(
    { batchNumber }: PayrollApprovalBatchRow,
    options?: NavigationBehaviorOptions,
  ): void {
    this.authService.setSelectedPayrollApprovalBatchNum(batchNumber);
    this.router.navigateByUrl('/client/payroll/run/payroll-approval', options);
  }

  protected pendingApprovals({ batchNumber, rosters }: PayrollBatch) {
    if (rosters.some(isOffCycle)) return undefined;
    return this.lists
      .pendingBatchApprovals()
      .find((entry) => entry.batchNumber === batchNumber && !!entry.batchPendingApprovalCount);
  }

  protected async openApprovals(batch: PayrollBatch): Promise<void> {
    const file = await this.lastPress.waitFor(import('../../tasks/batch-approvals'));
    if (!file) return;
    await this.dialog.open(file.BatchApprovals, {
      size: 'xxl',
      inputs: {
        batchNumber: batch.batchNumber,
        dataSource: computed(() => this.pendingApprovals(batch)),
        reload: () => this.lists.loadWithApprovals(),
      },
    }).result;
    this.loadWithCodes();
  }

  protected canSubmitAll({ rosters }: PayrollBatch): boolean {
    return rosters[0].statusCode !== 'TS.READY';
  }

  protected async submitAll(batch: PayrollBatch): Promise<void> {
    const file = await this.lastPress.waitFor(import('./batch-submission'));
    if (!file) return;
    const inputs = { batch };
    const isSubmitted = await this.payrollService.submissions.resultOf(
      this.dialog.open<boolean>(file.BatchSubmission, { size: '95-width', inputs }),
    );
    // Other pages work with the same list.
    if (this.destroyRef.destroyed) return;
    this.loadOpenAnew();
    if (isSubmitted) {
      await this.dialog.confirm({
        title: 'THANK YOU',
        message: `Congratulations, your payroll submission is completed for all timesheet breaks for batch ${batch.batchNumber}`,
        buttons: ['Close'],
      });
      this.lists.loadOpen();
    }
    this.lists.inProgress.read();
  }

  private approvalColumns(isWaiting: boolean): GridColumn<PayrollApprovalBatchRow>[] {
    const visible = !this.isDashboard();
    const width = columnWidths(this.isDashboard());
    return [
      { field: 'batchNumber', caption: 'Batch', width: width.batch, link: isWaiting },
      {
        field: 'batchDescription',
        caption: 'Description',
        width: width.text,
        wrap: true,
        visible,
      },
      { field: 'payGroupName', caption: 'Pay Group', width: width.payGroup, wrap: true, visible },
      {
        field: 'status',
        caption: 'Status',
        width: isWaiting ? width.longAndShort : width.long,
        wrap: true,
      },
      {
        field: 'approvedBy',
        caption: 'Approved By',
        width: width.short,
        wrap: true,
        visible: !isWaiting,
      },
      { id: 'payDate', caption: 'Pay Date', width: width.lastDate, wrap: true },
    ];
  }

  private may(code: string): boolean {
    return this.menuAccess.isAllowAccessSecondary('PAYROLLHDR', code);
  }
}
