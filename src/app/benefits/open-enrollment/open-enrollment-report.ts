/*
 * Describes the open enrollment report as one definition, which the panel gets for its request,
 * rows, columns and exports. The answer of the service goes through `rows` for the table and
 * through `totalsOf` for the counts, which the details and the exports share. Beside that the page
 * notes when the report was generated and finds a way back.
 */
import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { PageHeading } from '../../core/page/page-heading';
import { Icon } from '../../core/ui/icon/icon';
import { joined } from '../../core/ui/text/texts';
import { defineReport, type Answer } from '../../reporting/report-screen/report';
import { generatedNow } from '../../reporting/report-screen/report-heading';
import { ReportPanel } from '../../reporting/report-screen/report-panel';
import {
  BenefitsOpenEnrollmentService,
  type OpenEnrollments,
} from './benefits-open-enrollment-service';

/** Who has chosen benefits for the next plan year, who has begun, and who hasn't. */
@Component({
  selector: 'app-benefits-open-enrollment-report',
  imports: [Icon, PageHeading, ReportPanel],
  template: `
    <app-page-heading
      [text]="report.title"
      [note]="generated() && 'Report generated on ' + generated()"
      [parent]="{ name: 'Benefits' }"
      (back)="goBack()"
    >
      <button type="button" class="btn btn-sm btn-outline-primary" (click)="goBack()">
        <app-icon name="arrow-left" /> BACK
      </button>
    </app-page-heading>
    <button type="button" class="btn btn-primary mb-3" (click)="panel.renew(); takeNote()">
      View Report
    </button>
    <app-report-panel #panel [report]="report" (ran)="takeNote()" />
  `,
})
export class OpenEnrollmentReport {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly service = inject(BenefitsOpenEnrollmentService);

  /**
   * Empty until the first note is taken, which keeps the line 'Report generated on' out of the
   * heading.
   */
  protected readonly generated = signal('');
  /**
   * Each `dataKey` of the columns must be a key of the objects that `rows` builds, `effecDate`
   * included.
   */
  protected readonly report = defineReport({
    title: 'Open Enrollment Employee Status Report',
    filters: {},
    // There are no filters to fill in first, so nothing holds the report back.
    runsWhen: () => true,
    request: () => this.service.getOpenEnrollmentData(),
    details: totalsOf,
    // An answer without the list gives undefined here, not an empty array.
    rows: ({ openEnrollments }) =>
      openEnrollments?.map((row) => ({
        status: row.statusDesc,
        employeeName: joined(' ', row.firstName, row.lastName),
        employeeId: row.employeeId,
        employeeEmail: row.email,
        employeeStatus: row.employeeStatus,
        employeeType: row.employeeType,
        workFlow: row.workflowTemplate,
        startDate: row.startDate,
        endDate: row.endDate,
        effecDate: row.effectiveDate,
      })),
    // Two lines in each heading of the PDF.
    columns: [
      { title: '\nStatus', dataKey: 'status' },
      { title: '\nEmployee Name', dataKey: 'employeeName' },
      { title: '\nEmployee ID', dataKey: 'employeeId' },
      { title: '\nEmployee Email', dataKey: 'employeeEmail' },
      { title: 'Employee \nStatus', dataKey: 'employeeStatus' },
      { title: 'Employee \nType', dataKey: 'employeeType' },
      { title: '\nWorkflow', dataKey: 'workFlow' },
      { title: '\nStart Date', dataKey: 'startDate' },
      { title: '\nEnd Date', dataKey: 'endDate' },
      { title: '\nEffective Date', dataKey: 'effecDate' },
    ],
    // The names from `totalsOf` end in a colon already, so a blank is enough before the count:
    // 'Not Started: 4   In Progress: 2' and so on, with three blanks between the pairs. If the
    // answer has no totals, the text is empty, without the line breaks around it.
    exports: (_, reply, medium) => {
      const totals = Object.entries(totalsOf(reply)).map(([name, count]) => `${name} ${count}`);
      return {
        title: 'Open Enrollment Employee Status',
        fontSize: 8,
        filterLineCount: medium === 'sheet' ? 1 : 2,
        filterText: totals.length ? `\n${totals.join('   ')}\n` : '',
      };
    },
  });

  /**
   * Called by the panel's `ran` and by the button right after renew(), so the button's note bears
   * the time of the click and doesn't wait for the answer.
   */
  protected takeNote(): void {
    this.generated.set(generatedNow());
  }

  /** Opened in a new tab, it has nothing behind it. */
  protected goBack(): void {
    // The browser counts the current page too, so a fresh tab has a length of 1 and back() would
    // do nothing there.
    if (history.length > 1) this.location.back();
    else this.router.navigateByUrl('/client/benefits');
  }
}

/**
 * Names and counts in the order in which the details and the exports list them.
 */
function totalsOf({ openEnrollmentTotals }: Answer<OpenEnrollments>): Record<string, string> {
  // Only the first entry counts. If the list is missing or empty, the result is an empty object,
  // which `exports` recognises by its having no entries.
  const totals = openEnrollmentTotals?.[0];
  if (!totals) return {};
  return {
    'Not Started:': String(totals.notStartedCount ?? ''),
    'In Progress:': String(totals.inProgressCount ?? ''),
    'Completed:': String(totals.completedCount ?? ''),
    'Total Eligible Employees:': String(totals.totalCount ?? ''),
  };
}
