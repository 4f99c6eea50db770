/*
 * Declares a report screen on property handed to employees: its filters, the request made from
 * them and the columns of the answer. The status and property filters draw on one signal of lookup
 * codes, and the report may run once that signal holds codes that were not refused. The chosen
 * values then go to the reporting service, whose rows reach the table without reshaping. The date
 * range depends on the date type chosen beside it.
 */
import { Component, inject } from '@angular/core';
import { isRefused } from '../core/back-office/reply';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { ClientReportPropertyTracking } from '../reporting/data/hr-reports';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists, withAll } from '../reporting/report-screen/filters/code-lists';
import { DateRange } from '../reporting/report-screen/filters/date-range';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeePropertyAssignmentReport: Record<
    | 'sortedBy'
    | 'employeeId'
    | 'employeeName'
    | 'status'
    | 'propertyCode'
    | 'propertyDesc'
    | 'serialNumber'
    | 'propertyValue'
    | 'issueDate'
    | 'returnedDate'
    | 'propComments',
    string
  >[];
}

/**
 * The text serves as both code and label and is sent as `dateKind`. The range's prefix comes from
 * it too: 'Issue Date' with 'Date' taken out gives 'Issue '.
 */
const uses = [{ Text: 'Issue Date' }, { Text: 'Return Date' }];

const sortOptions = [
  { text: 'Employee', value: '' },
  { text: 'Department', value: 'DEPT' },
  { text: 'Division', value: 'DIV' },
  { text: 'Location', value: 'LOC' },
  { text: 'Job', value: 'JOB' },
  { text: 'Shift', value: 'SHIFT' },
];

@Component({
  selector: 'app-reports-property-tracking',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class PropertyTracking {
  private readonly clientReportPropertyTracking = inject(ClientReportPropertyTracking);
  private readonly codes = codeLists(
    inject(ClientAvailableCodesService).getPropertTrackingReportDD_Status_Property,
  );

  private readonly status = new Choice({
    label: 'Status',
    placeholder: 'Select Status',
    items: () =>
      withAll({ statusCode: '', statusDescription: 'ALL' }, this.codes()?.availableStatusCodes),
    code: 'statusCode',
    text: 'statusDescription',
    initial: () => '',
  });
  /**
   * `report` reads this field while it is being built, and the date range looks at its value, so
   * it has to be declared above `report`.
   */
  private readonly use = new Choice({
    label: 'Date Type',
    placeholder: 'Select Date Type',
    items: () => uses,
    code: 'Text',
    text: 'Text',
    isRequired: () => false,
  });

  protected readonly report = defineReport({
    title: 'Property Tracking',
    filters: {
      status: this.status,
      property: new Choice({
        label: 'Property Type',
        placeholder: 'Select Property',
        // Until the codes arrive this gives undefined instead of a list, so ALL is not offered on
        // its own.
        items: () =>
          this.codes() &&
          withAll(
            { propertyCode: '', propertyDescription: 'ALL' },
            this.codes()?.availablePropertyAssignments,
          ),
        code: 'propertyCode',
        text: 'propertyDescription',
        initial: () => '',
        isRequired: () => false,
        emptyText: 'No property available',
      }),
      use: this.use,
      dates: new DateRange()
        .ofAnyYear()
        .orNone()
        .when(() => !!this.use.value())
        .prefixed(() => (this.use.value()?.Text ?? '').replace('Date', '')),
      sort: new Choice({
        label: 'Sort',
        placeholder: 'Select sort',
        items: () => sortOptions,
        code: 'value',
        text: 'text',
        initial: () => '',
      }).clearing(),
    },
    // A refusal also fills the signal, so testing for a value alone would let the report run
    // without usable codes.
    runsWhen: () => !!this.codes() && !isRefused(this.codes()),
    stamp: 'from the start',
    request: ({ status, property, use, dates, sort }) =>
      this.clientReportPropertyTracking.getPropertyTrackingReportData<Reply>({
        status: status?.statusCode,
        propertyCode: property?.propertyCode,
        dateKind: use?.Text,
        beginDate: dates.dateStart,
        endDate: dates.dateEnd,
        sort: sort?.value,
      }),
    rows: (reply) => reply.employeePropertyAssignmentReport,
    // The extra first column depends on the sort: 'DEPT' adds one titled Department that shows
    // `sortedBy`, while a falsy value adds none. `as const` keeps the key a literal type, so that
    // it still matches a field of the row.
    columns: ({ sort }) => [
      ...(sort?.value ? [{ title: sort.text, dataKey: 'sortedBy' as const }] : []),
      { title: 'Employee ID', dataKey: 'employeeId' },
      { title: 'Employee Name', dataKey: 'employeeName' },
      { title: 'Status', dataKey: 'status' },
      { title: 'Property Code', dataKey: 'propertyCode' },
      { title: 'Property Description', dataKey: 'propertyDesc' },
      { title: 'Serial Number', dataKey: 'serialNumber' },
      { title: 'Property Value', dataKey: 'propertyValue', grid: { format: 'currency' } },
      { title: 'Issue Date', dataKey: 'issueDate' },
      { title: 'Returned Date', dataKey: 'returnedDate' },
      { title: 'Comments', dataKey: 'propComments' },
    ],
    exports: () => ({ fontSize: 8, filterLineCount: 1 }),
  });
}
