/*
 * Draws a dashboard card from two sources: the user's pending tasks, read through `taskList`, and
 * the entries of `approvalReports`. Opening the tasks loads the dialog's code on demand, shows the
 * dialog on the very same pending list, and reads that list again once the dialog is over.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { Card } from '../core/ui/card/card';
import { NothingHere } from '../core/ui/card/nothing-here';
import { Dialog } from '../core/ui/dialog/dialog';
import { LastPress } from '../core/ui/dialog/last-press';
import { Icon } from '../core/ui/icon/icon';
import { SAY } from '../core/ui/words';
import { approvalReports } from './approval-reports';
import { taskList } from './task-list';

/** The card of those who approve requests, in either portal: how many wait, and what became of others. */
@Component({
  selector: 'app-dashboard-tasks-reports',
  imports: [Card, Icon, NothingHere, RouterLink],
  templateUrl: './dashboard-tasks-reports.html',
  styles: `
    :host {
      container-type: inline-size;
    }

    .sections {
      display: grid;
      flex-grow: 1;
      gap: 1rem;
    }

    @container (min-width: 30rem) {
      .sections:has(.reports) {
        grid-template-columns: 1fr 1fr;
      }

      .reports {
        padding-left: 1rem;
        border-left: 1px solid var(--bs-border-color);
      }
    }
  `,
})
export class DashboardTasksReports {
  private readonly dialog = inject(Dialog);
  private readonly lastPress = inject(LastPress);
  protected readonly say = inject(SAY);

  readonly isInWidgetReorderMode = input(false);

  protected readonly pending = taskList(() => ({ taskType: 'PENDING' }));
  protected readonly reportsTitle =
    inject(AuthService).getUserType() === 'E' ? 'Reports' : 'Approval Reports';
  protected readonly reports = approvalReports();

  protected async openTasks(): Promise<void> {
    const file = await this.lastPress.waitFor(import('./dashboard-tasks'));
    // Without the loaded module there is nothing to open, so the press ends here and the pending
    // list isn't read again.
    if (!file) return;
    // The card's own list goes in, not a copy, so a reload from inside the dialog also renews what
    // the card shows.
    const inputs = { dataSource: this.pending };
    await this.dialog.open(file.DashboardTasks, { size: 'xxl', inputs }).result;
    this.pending.reload();
  }
}
