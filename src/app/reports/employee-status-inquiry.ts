/*
 * Shows the status entries of one employee, asked for on opening. The rows pass from the reply to
 * the columns without any conversion.
 */
import { Component, inject } from '@angular/core';
import { EmployeeReportStatusInquiryService } from '../reporting/data/employee-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  StatusInquiryData: Record<
    'date' | 'statusCode' | 'statusDescription' | 'typeCode' | 'typeCodeDescription',
    string
  >[];
}

@Component({
  selector: 'app-employee-reports-status-inquiry',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class EmployeeStatusInquiry {
  private readonly statusInquiryService = inject(EmployeeReportStatusInquiryService);

  protected readonly report = defineReport({
    title: 'Status Inquiry',
    filters: {},
    runsWhen: () => true,
    // The first parameter, the filters, is empty here. The `!` presumes a route that names an
    // employee.
    request: (_, { employee }) =>
      this.statusInquiryService.getStatusInquiryReports<Reply>(employee!),
    // As the rows are used as they came, each `dataKey` below must match a field of the reply, and
    // the capital S belongs to the reply's own key.
    rows: ({ StatusInquiryData }) => StatusInquiryData,
    columns: [
      { title: 'Date', dataKey: 'date', grid: { format: 'date' } },
      { title: 'Status Code', dataKey: 'statusCode' },
      { title: 'Status Description', dataKey: 'statusDescription' },
      { title: 'Type Code', dataKey: 'typeCode' },
      { title: 'Type Description', dataKey: 'typeCodeDescription' },
    ],
    cards: true,
  });
}
