/*
 * Defines a report on approval requests, filtered by dates, status and type, and shows its result
 * in a grid. `ReportScreen` takes the definition; `request` turns the filters into a question for
 * `Approver` and wraps the tasks with their message and columns, so the template reads all three
 * from one place. `rows` picks the tasks out of that wrapper. The grid is left out only when there
 * are no tasks and a message stands in their place.
 */
import { Component, inject, viewChild } from '@angular/core';
import { map } from 'rxjs';
import { withRetry } from '../core/back-office/reply';
import { ReplyBox } from '../core/messages/reply-box';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { byText } from '../core/ui/text/text-order';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { alreadyRead, defineReport } from '../reporting/report-screen/report';
import { ReportResult } from '../reporting/report-screen/report-result';
import { ReportScreen } from '../reporting/report-screen/report-screen';
import { ApprovalTasksGrid } from './approval-tasks-grid';
import { reportParent } from './approval-reports';
import { Approver } from './approver';
import { reportColumns } from './task-columns';

/** What became of the requests of a period. */
@Component({
  selector: 'app-reports-approval-requests-processed',
  imports: [ApprovalTasksGrid, ReplyBox, ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let tasks; let reply = reply">
        @let read = reply.read?.();
        <app-reply-box [of]="read?.message" />
        @if (read && (tasks.length || !read.message)) {
          <app-approval-tasks-grid
            exportTitle="Request Status"
            [list]="tasks"
            [columns]="read.columns"
          />
        }
      </ng-container>
    </app-report-screen>
  `,
})
export class RequestStatus {
  private readonly approver = inject(Approver);
  private readonly codesService = inject(ClientAvailableCodesService);
  private readonly statuses = codeLists(this.codesService.getApprovalStatusCodes);
  private readonly types = codeLists(this.codesService.getApprovalTypeCodes);
  /**
   * Read only inside the retry function, since a required `viewChild` throws before the view has
   * been rendered.
   */
  private readonly screen = viewChild.required(ReportScreen);

  protected readonly report = defineReport({
    title: 'Request Status',
    parent: reportParent(),
    filters: {
      dates: new DateRange(),
      status: new Choice({
        label: 'Status',
        placeholder: 'Select Status',
        // `toSorted` returns a new array, so the list held by `statuses` keeps its order. Until
        // the codes have arrived, the items are undefined.
        items: () =>
          this.statuses()?.availableApprovalStatusCodes?.toSorted(
            byText(({ approvalStatusDescription }) => approvalStatusDescription),
          ),
        code: 'approvalStatusCode',
        text: 'approvalStatusDescription',
      }).clearing(),
      type: new Choice({
        label: 'Request Type',
        placeholder: 'Select Request Type',
        items: () =>
          this.types()?.availableApprovalTypeCodes?.toSorted(
            byText(({ approvalTypeDescription }) => approvalTypeDescription),
          ),
        code: 'approvalTypeCode',
        text: 'approvalTypeDescription',
      }),
    },
    // A filter without a choice sends undefined as its code. The columns are settled by the status
    // this request was made with, so they match its tasks even if the filter is changed
    // afterwards: "P" ends in Pending Approver, no status in Completed By.
    request: ({ dates, status, type }) =>
      this.approver
        .tasks({
          taskType: 'ALL',
          requestType: type?.approvalTypeCode,
          requestStatus: status?.approvalStatusCode,
          requestStartDate: dates.dateStart,
          requestEndDate: dates.dateEnd,
        })
        .pipe(
          map(({ tasks, message }) =>
            alreadyRead({
              tasks,
              message: withRetry(message, () => this.screen().renew()),
              columns: reportColumns(status?.approvalStatusCode),
            }),
          ),
        ),
    // Without a `read` the rows are undefined rather than an empty list.
    rows: ({ read }) => read?.().tasks,
  });
}
