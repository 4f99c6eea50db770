/*
 * Shows the whole record of one employee as a report that has no filters. The reply is wrapped as
 * the only row, so the template takes it back as `replies[0]` and hands it to the blocks. The list
 * of states is asked for apart from the report: until it is there, the blocks work with an empty
 * list and the exports count as incomplete.
 */
import { Component, inject } from '@angular/core';
import { ReplyBox } from '../../core/messages/reply-box';
import { defineReport } from '../../reporting/report-screen/report';
import { ReportResult } from '../../reporting/report-screen/report-result';
import { ReportScreen } from '../../reporting/report-screen/report-screen';
import { inquiryBlocks } from './inquiry-blocks';
import { RecordBlocks, type RecordReply } from './record-blocks';
import { RecordExports } from './record-exports';
import { EmployeeReportsEmployeeInformationInquiryService } from './record-services';
import { statesOf2020 } from './w4-fields';

/** An employee's personal and tax record on one page. */
@Component({
  selector: 'app-employee-reports-employee-information-inquiry',
  imports: [RecordBlocks, RecordExports, ReplyBox, ReportResult, ReportScreen],
  template: `
    <app-report-screen [report]="report">
      <ng-container *appReportResult="report; let replies">
        <div class="d-flex flex-wrap justify-content-between align-items-center gap-2 mb-3">
          <h2 class="h5 mb-0">Employee General Information</h2>
          <app-record-exports
            [title]="report.title"
            caption="Employee General Information"
            [isComplete]="!!states.names()"
          />
        </div>
        <app-reply-box [of]="states.message()" />
        <app-record-blocks
          id="contentToRender"
          [reply]="replies[0]"
          [blocks]="blocks"
          [states2020]="states.names()"
        />
      </ng-container>
    </app-report-screen>
  `,
})
export class InformationInquiry {
  private readonly service = inject(EmployeeReportsEmployeeInformationInquiryService);
  /**
   * When the list can't be had, `names()` is an empty array, which is truthy, so a failed list
   * opens the exports just as a full one does. Only `undefined`, while it loads, holds them back.
   */
  protected readonly states = statesOf2020();
  protected readonly blocks = inquiryBlocks;

  protected readonly report = defineReport({
    title: 'Employee Information Inquiry',
    filters: {},
    runsWhen: () => true,
    request: (_, { employee }) =>
      this.service.getEmployeeInformationInquiry(employee!.clientId!, employee!.employeeId),
    rows: (reply: RecordReply) => [reply],
  });
}
