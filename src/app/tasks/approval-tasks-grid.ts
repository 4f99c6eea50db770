import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { SvSessionService } from '../core/session/sv-session-service';
import type { GridColumn } from '../core/ui/data-grid/column';
import { DataGrid } from '../core/ui/data-grid/data-grid';
import { GridCell, GridDetail } from '../core/ui/data-grid/templates';
import { Dialog } from '../core/ui/dialog/dialog';
import { Icon } from '../core/ui/icon/icon';
import { SAY } from '../core/ui/words';
import { askBeforeLeaving, ownPlace, UnsavedWork } from '../core/unsaved-work/unsaved-work';
import { TableExports, type TableExport } from '../reporting/report-screen/table-exports';
import { ApprovalChain } from './approval-chain';
import { ApprovalRequest } from './approval-request';
import { worded, type ApprovalTask } from './approval-task';
import { exportColumns, type TaskColumn } from './task-columns';
import { isListed, taskListOf } from './task-list';
import { TasksService } from './tasks-service';

/**
 * Tasks in a table. A click on the type opens the request in its row, where it can be decided; the list
 * is read again then.
 *
 *     <app-approval-tasks-grid exportTitle="Tasks" canDecide isFilterType [list]="pending" [columns]="pendingColumns" />
 */
@Component({
  selector: 'app-approval-tasks-grid',
  imports: [ApprovalRequest, DataGrid, GridCell, GridDetail, Icon, TableExports],
  templateUrl: './approval-tasks-grid.html',
})
export class ApprovalTasksGrid {
  /** Tasks that nobody can decide here may be given as they are. */
  readonly list = input.required({ transform: taskListOf });
  /** One of the sets of `task-columns`. */
  readonly columns = input.required<readonly TaskColumn[]>();
  readonly canDecide = input(false, { transform: booleanAttribute });
  /** Offers to show one type only. */
  readonly isFilterType = input(false, { transform: booleanAttribute });
  /** Offers to print and download what is found, under this title. */
  readonly exportTitle = input('');

  private readonly dialog = inject(Dialog);
  protected readonly say = inject(SAY);
  private readonly unsavedWork = inject(UnsavedWork);
  private readonly place = ownPlace();
  private readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();
  protected readonly grid = viewChild<DataGrid<ApprovalTask>>(DataGrid);

  protected readonly opened = signal<readonly ApprovalTask[]>([]);
  protected readonly denies = signal(false);
  protected readonly notes = signal('');
  /** A search or another page would take the request away that is being decided. */
  protected readonly isDeciding = inject(TasksService).inProgressApproval;
  /** An open request stays until it is closed, also when the decision has taken it off the list. */
  protected readonly rows = linkedSignal<
    { tasks: readonly ApprovalTask[]; opened: readonly ApprovalTask[] },
    readonly ApprovalTask[]
  >({
    source: () => ({ tasks: this.list().tasks() ?? [], opened: this.opened() }),
    computation: ({ tasks, opened: [open] }, previous) => {
      const isOpen = ({ key }: ApprovalTask) => key === open?.key;
      if (!open || !this.canDecide() || tasks.some(isOpen)) return tasks;
      return tasks.toSpliced(previous?.value.findIndex(isOpen) ?? 0, 0, open);
    },
  });

  protected readonly gridColumns = computed((): GridColumn<ApprovalTask>[] => [
    ...this.columns().map((column, index) => ({
      ...column,
      caption: this.say(column.caption!),
      value: (task: ApprovalTask) => worded(task, this.say)[column.field],
      ...(index === 0 && this.isFilterType() && { filter: this.typeFilter() }),
      visible:
        !this.isMobileOrTablet ||
        ['approvalsTypeDescription', 'approvalsReference'].includes(column.field),
    })),
    { id: 'chain', caption: '', visible: !this.isMobileOrTablet },
  ]);
  private readonly typeFilter = computed(() => ({
    placeholder: this.say('ALL'),
    choices: [...new Set(this.rows().map((task) => this.say(task.approvalsTypeDescription)))],
  }));

  /** All pages, in the order and with the filters that the user has chosen. */
  protected readonly table = computed((): TableExport => ({
    title: this.exportTitle(),
    rows: (this.grid()?.found() ?? []).map((task) => worded(task, this.say)),
    columns: exportColumns(this.columns()),
    fontSize: 9,
  }));

  constructor() {
    askBeforeLeaving(
      () => !!this.notes() && this.opened().some((task) => isListed(this.list(), task)),
    );
  }

  /** Another request takes the place of the open one, where a reason may have been typed. */
  protected async toggle(task: ApprovalTask): Promise<void> {
    const isOpen = this.opened()[0]?.key === task.key;
    if (await this.unsavedWork.canLeave(this.place)) this.show(isOpen ? undefined : task);
  }

  protected show(task?: ApprovalTask): void {
    this.opened.set(task ? [task] : []);
    this.denies.set(false);
    this.notes.set('');
  }

  protected openChain(task: ApprovalTask): void {
    this.dialog.open(ApprovalChain, { size: 'xl', inputs: { selApprovalInfo: task } });
  }
}
