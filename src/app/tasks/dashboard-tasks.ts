/*
 * Runs a dialog with tabs for pending and completed tasks, and a third between them for client
 * users with the admin approval flag. The first list comes from the opener; the other two have a
 * question only while their tab is selected, so the selected tab drives what is read. `tabs` joins
 * each list with its columns, and the busy state and the link to the full report are worked out
 * from there.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { ReplyBox } from '../core/messages/reply-box';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { AuthService } from '../core/session/auth-service';
import { SvSessionService } from '../core/session/sv-session-service';
import { DialogFrame, DialogHandle } from '../core/ui/dialog/dialog';
import { SAY } from '../core/ui/words';
import { UnsavedWork } from '../core/unsaved-work/unsaved-work';
import { approvalReports } from './approval-reports';
import { ApprovalTasksGrid } from './approval-tasks-grid';
import { completedColumns, pendingColumns } from './task-columns';
import { taskList, type LoadedTasks } from './task-list';
import { taskTabs } from './task-tabs';
import { TasksService } from './tasks-service';

/**
 * What waits for the user, what waits for others, and what is done. The list of the first belongs to the
 * opener:
 *
 *     this.dialog.open(DashboardTasks, { size: 'xxl', inputs: { dataSource: this.pending } });
 */
@Component({
  selector: 'app-dashboard-tasks',
  imports: [ApprovalTasksGrid, DialogFrame, NgbNavModule, ReplyBox, TelvaroLoader],
  templateUrl: './dashboard-tasks.html',
})
export class DashboardTasks {
  private readonly authService = inject(AuthService);
  private readonly router = inject(Router);
  private readonly tasksService = inject(TasksService);
  protected readonly dialog = inject(DialogHandle);
  protected readonly say = inject(SAY);
  private readonly unsavedWork = inject(UnsavedWork);

  readonly dataSource = input.required<LoadedTasks>();

  private readonly isClientUser = this.authService.getUserType() === 'C';
  protected readonly open = taskTabs();
  /** Each is read when its tab opens. */
  private readonly allPending = this.listOf('tab-allpending', 'ALL-PENDING');
  private readonly completed = this.listOf('tab-completed', 'COMPLETED');

  /**
   * In the second tab the spread keeps the list's own signals and swaps only `reload`, so that a
   * decision made there also renews My Pending.
   */
  protected readonly tabs = computed(() => [
    { id: 'tab-pending', text: 'My Pending', list: this.dataSource(), columns: pendingColumns },
    ...(this.isClientUser && this.authService.getAdminApprovalFlag()
      ? [
          {
            id: 'tab-allpending',
            text: 'All Pending',
            list: { ...this.allPending, reload: () => this.renewPending() },
            columns: pendingColumns,
          },
        ]
      : []),
    {
      id: 'tab-completed',
      text: 'Completed',
      list: this.completed,
      columns: completedColumns,
      isDone: true,
    },
  ]);
  /**
   * A list counts only while it loads with nothing to show yet; a reload that still has the former
   * tasks doesn't make the dialog busy.
   */
  protected readonly isBusy = computed(
    () =>
      this.tasksService.inProgressApproval() ||
      this.tabs().some(({ list }) => list.isLoading() && !list.tasks()),
  );
  /**
   * Undefined when no report has this name, and then `seeAllLink` stays undefined on every tab.
   */
  private readonly requestStatus = approvalReports().find(
    ({ docName }) => docName === 'Request Status',
  );
  protected readonly seeAllLink = computed(() =>
    this.isClientUser && this.open.selected() !== 'tab-pending' && !this.isBusy()
      ? this.requestStatus?.docLink
      : undefined,
  );
  protected readonly exportTitle = inject(SvSessionService).isMobileOrTablet() ? '' : 'Tasks';

  protected async seeAll(link: string): Promise<void> {
    // Asked before anything is closed: a refusal leaves the dialog open and the route as it was.
    if (!(await this.unsavedWork.canLeave(this.dialog))) return;
    this.dialog.close();
    this.router.navigateByUrl(link);
  }

  private listOf(tab: string, taskType: 'ALL-PENDING' | 'COMPLETED') {
    // Reads the `selected` signal, so switching tabs changes the question; it is undefined while
    // another tab is open.
    return taskList(() => (this.open.selected() === tab ? { taskType } : undefined));
  }

  /** The user's own tasks are among all of them. */
  private renewPending(): Promise<unknown> {
    // Both reloads start at once, and the promise ends when both have; if either rejects, so does
    // it.
    return Promise.all([this.allPending.reload(), this.dataSource().reload()]);
  }
}
