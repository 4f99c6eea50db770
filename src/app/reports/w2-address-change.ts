/*
 * Compares the home address of employees with the address for their W-2 form, side by side. There
 * are no filters, so the report loads as soon as the screen opens, and the rows go to the table
 * unchanged because the column keys are the reply's own field names.
 */
import { Component, inject } from '@angular/core';
import { ReportsW2AddressChangeService } from '../reporting/data/hr-reports';
import { defineReport } from '../reporting/report-screen/report';
import { ReportScreen } from '../reporting/report-screen/report-screen';

interface Reply {
  employeeAddresses: Record<
    | 'employeeId'
    | 'employeeName'
    | 'address1'
    | 'address2'
    | 'city'
    | 'state'
    | 'zip'
    | 'w2Address1'
    | 'w2Address2'
    | 'w2City'
    | 'w2State'
    | 'w2Zip',
    string
  >[];
}

@Component({
  selector: 'app-reports-hr-w2-address-change',
  imports: [ReportScreen],
  template: `<app-report-screen [report]="report" />`,
})
export class W2AddressChange {
  private readonly reportsW2AddressChangeService = inject(ReportsW2AddressChangeService);

  protected readonly report = defineReport({
    title: 'W-2 Address Change',
    filters: {},
    // With no filters to wait for, the report may run at once. The stamp is turned off, so no time
    // of generation appears on the page.
    runsWhen: () => true,
    stamp: 'never',
    request: () => this.reportsW2AddressChangeService.getW2AddressChange<Reply>(),
    // Titles below depend on the blank before each line break: " \nEmployee \nID" comes out as "
    // EMPLOYEE ID" in a spreadsheet, and without it the words would run together.
    rows: (reply) => reply.employeeAddresses,
    // Three lines in each heading of the PDF; spreadsheets keep only the blanks between them.
    columns: [
      { title: ' \nEmployee \nID', dataKey: 'employeeId' },
      { title: ' \nEmployee \nName', dataKey: 'employeeName' },
      { title: ' \nAddress \nLine 1', dataKey: 'address1' },
      { title: ' \nAddress \nLine 2', dataKey: 'address2' },
      { title: ' \n \nCity', dataKey: 'city' },
      { title: ' \n \nState', dataKey: 'state' },
      { title: ' \nZip \nCode', dataKey: 'zip' },
      { title: 'W-2 \nAddress \nLine 1', dataKey: 'w2Address1' },
      { title: 'W-2 \nAddress \nLine 2', dataKey: 'w2Address2' },
      { title: ' \nW-2 \nCity', dataKey: 'w2City' },
      { title: ' \nW-2 \nState', dataKey: 'w2State' },
      { title: 'W-2 \nZip \nCode', dataKey: 'w2Zip', grid: { align: 'right' } },
    ],
    exports: () => ({ fontSize: 5 }),
  });
}
