/*
 * Shows in a dialog what holds up one payroll batch, split into the user's own tasks and the
 * counts that other roles still owe. The opener hands in a signal with its latest reading and a
 * function to read anew, so the lists here are computed from that signal and follow it. The class
 * itself sends only the reminder, whose reply lands in `reminder` and, unless it failed or went
 * unanswered, goes away after a while.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
  type Signal,
} from '@angular/core';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import type { Sparse } from '../core/back-office/filled';
import { saver } from '../core/back-office/save';
import { ReplyBox } from '../core/messages/reply-box';
import { AuthService } from '../core/session/auth-service';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { DialogFrame, DialogHandle } from '../core/ui/dialog/dialog';
import { TableExports } from '../reporting/report-screen/table-exports';
import { approvalTask, type ReceivedTask } from './approval-task';
import { ApprovalTasksGrid } from './approval-tasks-grid';
import { batchColumns, exportColumns } from './task-columns';
import type { TaskList } from './task-list';
import { taskTabs } from './task-tabs';
import { TasksService } from './tasks-service';

/** Requests of employees that hold up a payroll batch. */
export interface PendingBatchApproval {
  batchNumber: string;
  batchPendingApprovalCount: number;
  pendingForMe: ReceivedTask[];
  pendingOthers: PendingOthers[];
}

interface PendingOthers {
  pendingOthersUserRoleName: string;
  pendingOthersApprovalCount: number;
}

/** What a payroll batch waits for: the user decides their part, and reminds the others of theirs. */
@Component({
  selector: 'app-batch-approvals-tasks',
  imports: [ApprovalTasksGrid, DataGrid, DialogFrame, NgbNavModule, ReplyBox, TableExports],
  templateUrl: './batch-approvals.html',
})
export class BatchApprovals {
  private readonly authService = inject(AuthService);
  private readonly tasksService = inject(TasksService);
  protected readonly dialog = inject(DialogHandle);

  readonly batchNumber = input.required<string>();
  /** As the opener has read it last; absent when nothing holds the batch up any more. */
  readonly dataSource = input.required<Signal<Sparse<PendingBatchApproval> | undefined>>();
  readonly reload = input.required<() => Promise<unknown>>();

  /** The user's own part comes first, where there is any. */
  protected readonly open = taskTabs(() =>
    this.own.tasks()?.length || !this.others().length ? 'tab-pending' : 'tab-completed',
  );
  protected readonly isDeciding = this.tasksService.inProgressApproval;
  protected readonly ownColumns = batchColumns;
  /**
   * Raw tasks become grid tasks along with their index in the list. `reload` runs the opener's
   * function, but new tasks show only once the `dataSource` signal changes; the value of the
   * promise isn't read here.
   */
  protected readonly own: TaskList = {
    tasks: computed(() =>
      (this.dataSource()()?.pendingForMe ?? []).map((task, place) =>
        approvalTask(task, 'HR', place),
      ),
    ),
    reload: () => this.reload()(),
  };

  protected readonly others = computed(() => this.dataSource()()?.pendingOthers ?? []);
  protected readonly othersColumns = [
    { field: 'pendingOthersUserRoleName', caption: 'User/Role', wrap: true },
    { field: 'pendingOthersApprovalCount', caption: 'Number Pending' },
  ] as const;
  private readonly othersGrid = viewChild<DataGrid<Sparse<PendingOthers>>>('othersGrid');
  /**
   * `viewChild` gives undefined while the grid isn't rendered, and the table then has no rows.
   */
  protected readonly othersTable = computed(() => ({
    title: 'Tasks',
    rows: this.othersGrid()?.found() ?? [],
    columns: exportColumns(this.othersColumns),
    fontSize: 9,
  }));

  protected readonly reminding = saver();
  /**
   * Follows the message of `reminding` but can be overwritten here, which is how the success text
   * gets in and how the timer clears it. A new message from `reminding` replaces either.
   */
  protected readonly reminder = linkedSignal(() => this.reminding.message());
  /** Once is enough, whatever came of it. */
  protected readonly isReminded = signal(false);
  private hiding?: ReturnType<typeof setTimeout>;

  constructor() {
    // A dialog closed within the five seconds takes its timer along.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.hiding));
  }

  protected async remind(): Promise<void> {
    // Set before the request goes out, so it already holds while the reply is awaited, and it
    // stays true after a failure.
    this.isReminded.set(true);
    const sent = await this.reminding.send(
      this.tasksService.sendReminderNotifcations({
        messageType: 'batchApprovalReminder',
        clientId: this.authService.getClientID(),
        batchNumber: this.batchNumber(),
      }),
    );
    if (sent && !sent.text) {
      this.reminder.set({
        type: 'success',
        text: 'The approvers have been reminded.',
        outcome: 'saved',
      });
    }
    // Read after the success text is set, so a reminder that went well counts as 'saved' and gets
    // the timer, while a failure stays in view.
    const outcome = this.reminder()?.outcome;
    if (outcome === 'failed' || outcome === 'unanswered') return;
    this.hiding = setTimeout(() => this.reminder.set(undefined), 5000);
  }
}
