import { Component, computed, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { saver, type Saved } from '../../core/back-office/save';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { Dialog } from '../../core/ui/dialog/dialog';
import { question } from '../question';
import { EditJobCode } from './edit-job-code';
import { jobCodeList, JobsService, type JobCode } from './jobs-service';

@Component({
  selector: 'app-setup-jobcodes',
  imports: [DataGrid, GlobalDisplayMessage, GridCell, PageHeading, ReplyBox, TelvaroLoader],
  template: `
    <app-page-heading text="Job Codes">
      @if (mayRequest) {
        <button type="button" class="btn btn-primary" [disabled]="!rows()" (click)="edit()">
          Add Code
        </button>
      }
    </app-page-heading>
    <app-global-display-message />
    <app-reply-box [of]="reactivating.message()" />
    <app-reply-box [of]="jobs.message()" />
    @if (rows(); as rows) {
      <app-data-grid
        label="Job Codes"
        rowKey="jobCode"
        cards="narrow"
        emptyText="No records found."
        [rows]="rows"
        [columns]="columns"
        [pageSize]="100"
      >
        <button
          *appGridCell="let job of rows; column: 'action'"
          type="button"
          class="btn btn-sm btn-outline-primary"
          [disabled]="reactivating.isSaving()"
          (click)="job.jobObsolete ? reactivate(job) : edit(job)"
        >
          {{ job.jobObsolete ? 'Reactivate' : 'Edit' }}
        </button>
      </app-data-grid>
    } @else {
      <app-telvaro-loader [isLoading]="jobs.isLoading()" />
    }
  `,
})
export class JobCodes {
  private readonly service = inject(JobsService);
  private readonly dialog = inject(Dialog);
  private readonly message = inject(DisplayAlertMessageService);

  protected readonly mayRequest = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETCREATECASE',
  );
  protected readonly jobs = jobCodeList();
  /** They stay when they can't be read again. */
  protected readonly rows = computed(() => {
    const known = this.jobs.known();
    return known && (known.companyJobs ?? []);
  });
  protected readonly reactivating = saver();
  protected readonly columns: GridColumn<JobCode>[] = [
    { field: 'jobCode' },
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

  constructor() {
    this.message.resetGlobalMessage();
  }

  protected async edit(job?: JobCode): Promise<void> {
    this.reactivating.clearMessage();
    const inputs = { jobs: this.jobs, code: job?.jobCode };
    const saved = await this.dialog.open<Saved<{ caseNumber?: string }>>(EditJobCode, {
      size: 'lg',
      inputs,
    }).result;
    this.jobs.reload();
    if (!saved?.data.caseNumber) return;
    await this.dialog.confirm({
      title: 'Support Case',
      message: `Your request ${job ? 'to change the job code' : 'for a new job code'} has been added as a support case.\n\nCase Number: ${saved.data.caseNumber}`,
      buttons: ['OK'],
    });
  }

  protected async reactivate(job: JobCode): Promise<void> {
    const asked = question('reactivate', 'job', job.jobCode, job.jobClassDescription);
    const answer = await this.dialog.confirm(asked);
    if (answer !== 'Yes') return;
    const saved = await this.reactivating.send(
      this.service.setJobCodeData({ ...job, jobObsolete: false }),
    );
    if (saved) {
      this.reactivating.clearMessage();
      this.message.showSuccess(saved.text);
    }
    this.jobs.reload();
  }
}
