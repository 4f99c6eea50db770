/*
 * Lists the company's job codes and starts the changes to them. A row in use, or the Add button,
 * opens the `EditJobCode` dialog; an obsolete row is brought back by a question and a direct save.
 * `edit` hands the dialog the same `jobs` reply that feeds the grid and reloads it afterwards.
 * What goes wrong in a reactivation is kept in `reactivating` and reaches the list page through
 * its `change` input.
 */
import { Component, computed, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { askingSaver } from '../../core/back-office/asking-saver';
import type { Saved } from '../../core/back-office/save';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ListPage } from '../list-page';
import { question } from '../question';
import { EditJobCode } from './edit-job-code';
import { jobCodeList, JobsService, type JobCode } from './jobs-service';

@Component({
  selector: 'app-setup-jobcodes',
  imports: [DataGrid, GridCell, ListPage],
  template: `
    <app-list-page heading="Job Codes" [reply]="jobs" [change]="reactivating.message()">
      @if (mayRequest) {
        <button
          pageAction
          type="button"
          class="btn btn-primary"
          [disabled]="!rows()"
          (click)="edit()"
        >
          Add Code
        </button>
      }
      <app-data-grid
        label="Job Codes"
        rowKey="jobCode"
        cards="narrow"
        emptyText="No records found."
        [rows]="rows()"
        [columns]="columns"
        [pageSize]="100"
      >
        <button
          *appGridCell="let job of rows(); column: 'action'; let name = name"
          type="button"
          class="btn btn-sm btn-outline-primary"
          [attr.aria-label]="(job.jobObsolete ? 'Reactivate ' : 'Edit ') + name"
          [disabled]="reactivating.isSaving()"
          (click)="job.jobObsolete ? reactivate(job) : edit(job)"
        >
          {{ job.jobObsolete ? 'Reactivate' : 'Edit' }}
        </button>
      </app-data-grid>
    </app-list-page>
  `,
})
export class JobCodes {
  private readonly service = inject(JobsService);
  private readonly dialog = inject(Dialog);

  /**
   * Worked out once, when the page is created. It decides on the Add button alone; the buttons in
   * the rows don't look at it.
   */
  protected readonly mayRequest = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETCREATECASE',
  );
  protected readonly jobs = jobCodeList();
  /** They stay when they can't be read again. */
  protected readonly rows = computed(() => this.jobs.known()?.companyJobs);
  /**
   * Holds the state of a reactivation: its message stands above the list, and while it saves, the
   * buttons in all rows are disabled.
   */
  protected readonly reactivating = askingSaver(() => this.jobs.reload());
  protected readonly columns: GridColumn<JobCode>[] = [
    { field: 'jobCode', names: true },
    { field: 'jobTitle', wrap: true },
    {
      field: 'jobClassFlsaExempt',
      caption: 'Exempt from OT under FLSA guidelines',
      value: ({ jobClassFlsaExempt }) => (jobClassFlsaExempt ? 'Yes' : 'No'),
    },
    {
      field: 'jobObsolete',
      caption: 'Status',
      value: ({ jobObsolete }) => (jobObsolete ? 'Obsolete' : 'Active'),
    },
    { id: 'action', caption: '', align: 'right' },
  ];

  /**
   * Without a job, as from the Add button, `code` is undefined and the dialog is for a new one.
   */
  protected async edit(job?: JobCode): Promise<void> {
    // The message of an earlier reactivation would otherwise still stand above the list after this
    // dialog.
    this.reactivating.clearMessage();
    const inputs = { jobs: this.jobs, code: job?.jobCode };
    const saved = await this.dialog.open<Saved<{ caseNumber?: string }>>(EditJobCode, {
      size: 'lg',
      inputs,
    }).result;
    // Runs however the dialog was closed, before the result is looked at, so the grid is also
    // fresh behind the confirmation.
    this.jobs.reload();
    // There is a number to tell only where the request became a support case; a dialog closed
    // without a result ends here too.
    if (!saved?.data.caseNumber) return;
    await this.dialog.confirm({
      title: 'Support Case',
      message: `Your request ${job ? 'to change the job code' : 'for a new job code'} has been added as a support case.\n\nCase Number: ${saved.data.caseNumber}`,
      buttons: ['OK'],
    });
  }

  protected reactivate(job: JobCode): Promise<void> {
    // For code 100 with the description Clerk this asks about "the job code 100 - Clerk". The
    // request is created before the user has answered, so `setJobCodeData` must return an
    // observable that sends nothing until it is subscribed to.
    return this.reactivating.ask(
      question('reactivate', 'job', job.jobCode, job.jobClassDescription),
      this.service.setJobCodeData({ ...job, jobObsolete: false }),
    );
  }
}
