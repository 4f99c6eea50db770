/*
 * Makes a file of the check register of one batch. The batch number goes into the request, and the
 * employee information of the reply becomes the rows, unchanged except for the location. The
 * columns are put together once from groups of text and number columns, and their order here is
 * their order in the list.
 */
import { Component, inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import { CheckRegisterDownloadService } from '../reporting/data/payroll-reports';
import type { ReportColumn } from '../reporting/export/report';
import { defineFileReport, FileReport, textColumns } from '../reporting/report-screen/file-report';
import { YearAndBatch } from '../reporting/report-screen/filters/year-and-batch';

type Check = Record<string, string>;

/** The file of the check register of a batch, a line for each check. */
@Component({
  selector: 'app-reports-payroll-check-register-download',
  imports: [FileReport],
  template: `<app-file-report [report]="report" />`,
})
export class CheckRegisterDownload {
  private readonly checkRegisterDownloadService = inject(CheckRegisterDownloadService);

  protected readonly report = defineFileReport({
    title: 'Check Register Download',
    filters: { batch: new YearAndBatch() },
    request: ({ batch }) =>
      this.checkRegisterDownloadService.getCheckRegisterDownload<{ employeeInformation: Check[] }>({
        batchNumber: batch.BatchNumber,
      }),
    // A reply without the list gives a file without rows. The location comes after the spread, so
    // that the converted value replaces the one that came.
    file: ({ employeeInformation = [] }) => ({
      rows: employeeInformation.map((check) => ({ ...check, location: codeOrNumber(check) })),
      columns,
    }),
  });
}

/** A number, as it always was in this file, unless that would lose the zeros of a code. */
function codeOrNumber({ location }: Sparse<Check>) {
  // A text becomes a number only if it reads the same when turned back: "12" becomes 12, but "007"
  // would come back as "7" and stays text, as does "A1". An empty or missing location is returned
  // as it is.
  return location && String(Number(location)) === location ? Number(location) : location;
}

/**
 * The groups alternate between text and numbers to keep the order of the columns. Within a group
 * the order of the keys counts; '401K' keeps its place because it isn't a plain integer, which
 * JavaScript would move to the front.
 */
const columns: ReportColumn[] = [
  ...textColumns({
    lastName: 'Last Name',
    firstName: 'First Name',
    clientId: 'Client ID',
    reportDate: 'Rpt Date',
    checkDate: 'Check Date',
    beginDate: 'Begin Date',
    endDate: 'End Date',
    time: 'Time',
    checkNumber: 'Check#',
    location: 'Location',
  }),
  ...numberColumns({
    hours: 'Hours',
    grossPay: 'Gross Pay',
    fit: 'Fit',
    fica: 'Fica',
    sit: 'Sit',
    sdi: 'SDI',
    totalTaxes: 'Total Taxes',
    deductions: 'Deductions',
    netPay: 'Net Pay',
    directDeposit: 'Direct Deposit',
    '401K': '401 K',
    ytdHrs: 'YTDHrs',
    ytdGross: 'YtdGross',
    ytdFit: 'YtdFit',
    ytdFICA: 'YtdFica',
    ytdSIT: 'YtdSIT',
    ytdSDI: 'YtdSDI',
    ytdTaxes: 'YtdTaxes',
    ytd401k: 'Ytd401k',
    ytdDeductions: 'YtdDeductions',
  }),
  ...textColumns({ state: 'State', ssn: 'SSN', paidTo: 'Paid To' }),
  ...numberColumns({ checkAmount: 'Check Amount' }),
  ...textColumns({ checkType: 'Check Type' }),
];

/**
 * This has to remain a function declaration, which is hoisted, because the list above calls it
 * while the module loads.
 */
function numberColumns(titles: Record<string, string>): ReportColumn[] {
  return textColumns(titles).map((column) => ({ ...column, dataType: 'number' }));
}
