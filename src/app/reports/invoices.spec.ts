/*
 * Tests three reports from the request to the table and the exported output: a single invoice, the
 * invoice of a batch and the accounting setup. Each test opens the report at a route, answers the
 * caught request with a small reply and compares the table or page text. The printing service is
 * spied on, so the tests see what would be printed or saved without producing a file.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { PrintingReportService } from '../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { AccountingSetupListing } from './accounting-setup-listing';
import { BatchInvoice } from './batch-invoice';
import { InvoiceDetail } from './invoice-detail';

/**
 * An array, as in the replies; the exports below must carry useLegalName from its first entry.
 */
const reportOptions = [{ useLegalName: true }];

it('an invoice is shown to all who may open it, and another one in its place', async () => {
  provideReport(InvoiceDetail);
  // The number has to be a route parameter, because the step from 91 to 92 changes nothing else.
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'invoice/:invoiceNumber', component: InvoiceDetail }])],
  });
  vi.spyOn(TestBed.inject(AuthService), 'getClientID').mockReturnValue('1001');
  const report = await OpenReport.at<InvoiceDetail>('invoice/91');
  await report.goTo('invoice/92');
  const [first, second] = report.calls('clientReportsInvoiceReprintDetail');
  // Invoice 91 is still unanswered when 92 is opened. Its request must be dropped, or a late
  // answer could replace the newer invoice.
  expect(first.isCancelled()).toBe(true);
  expect(second.fields).toEqual({ clientId: '1001', invoiceNumber: '92' });
  // The second line has no batch number or dates, which shows that the heading is read from the
  // first. The period end is left out on purpose of the checks below.
  await second.answer({
    invoiceReprint: [
      {
        valueDescription: 'Fees',
        valueAmount: '1,234.50',
        batchNumber: '5',
        invoiceDate: '01/02/2026',
      },
      { valueDescription: 'Credit', valueAmount: '' },
    ],
    reportOptions,
  });
  // An empty amount stays blank and doesn't turn into $0.00.
  expect(report.table()).toEqual([
    ['Description', 'Amount'],
    ['Fees', '$1,234.50'],
    ['Credit', ''],
  ]);
  expect(report.page.querySelector('dl')?.textContent).toContain(
    'Batch Number5Invoice Date01/02/2026',
  );

  const pdf = vi.spyOn(TestBed.inject(PrintingReportService), 'printOrDownloadPDF');
  pdf.mockResolvedValue();
  await report.press('PRINT');
  await report.press('Download PDF');
  // Nothing follows 'Period Ending: ' because the reply has no such date; a missing value must not
  // be written as undefined.
  const filterText =
    'Invoice Number: 92  Batch Number: 5\nInvoice Date: 01/02/2026  Period Ending: \n';
  const same = { filterText, filterLineCount: 2, useLegalName: true };
  // The order of the calls is the order of the buttons: print first, then the download. Only the
  // title and the print flag differ.
  expect(pdf.mock.calls.map(([report]) => report)).toMatchObject([
    { title: 'Invoice - 92', print: true, ...same },
    { title: 'Invoices - 92', print: false, ...same },
  ]);
});

it('the invoice of a batch ends with what else is to be paid', async () => {
  provideReport(BatchInvoice);
  // The batch comes from the query string: batchId=42 is sent on as batchNumber.
  const report = await OpenReport.at<BatchInvoice>(
    'report?requestSource=payrollApproval&batchId=42',
  );
  const [{ fields, answer }] = report.calls('clientPayrollInvoiceSummaryRpt');
  expect(fields).toEqual({ batchNumber: '42' });
  // The null date must come out as an empty 'Date: ' line in the sheet.
  const invoice = {
    invoiceDate: null,
    controlNumber: '942',
    invoiceDetail: [{ valueDescription: 'Fees', valueAmount: '1,234.50' }],
  };
  const openInvoiceDetail = [
    {
      openInvoiceNumber: '941',
      openInvoiceDate: '01/02/2026',
      openInvoiceBalanceAmount: '2,000.00',
      openInvoiceDaysOpen: '7',
    },
  ];
  await answer({ invoiceReprint: [{ ...invoice, openInvoiceDetail }], reportOptions });
  // Two lists share five columns. The open invoices follow as ordinary rows after an empty one,
  // with their own title and headings, and their balance keeps its text without a dollar sign.
  expect(report.table()).toEqual([
    ['Description', 'Invoice Date', 'Balance', 'Days Open', 'Amount'],
    ['Fees', '', '', '', '$1,234.50'],
    ['', '', '', '', ''],
    ['Open/Past Due Invoice List as of Invoice Date', '', '', '', ''],
    ['Invoice', 'InvDate', 'Balance', 'DaysOpen', ''],
    ['941', '01/02/2026', '2,000.00', '7', ''],
  ]);
  const sheet = vi.spyOn(TestBed.inject(PrintingReportService), 'onDownload').mockResolvedValue();
  await report.press('Download CSV');
  // The three middle titles are one, two and three spaces, so they look blank and yet all five
  // titles differ.
  expect(sheet.mock.calls[0][0]).toMatchObject({
    title: 'Invoice',
    data: { titles: ['DESCRIPTION', ' ', '  ', '   ', 'AMOUNT'] },
    filterText: 'Batch Number: 42\nDate: \nPay Period Ending: \nControl Number: 942\n',
    useLegalName: true,
  });
});

it('the accounting setup is one sheet of all its lists', async () => {
  provideReport(AccountingSetupListing);
  const report = await OpenReport.at<AccountingSetupListing>('report');
  const account = (accountCode: string) => ({ accountCode, accountFormat: '6100' });
  // Earnings are spread over two entries of the reply and must end up under one heading, REG
  // before OT, ahead of the taxes.
  await report.calls('clientReportsAccountingSetupListing')[0].answer({
    reportData: [
      { earningsDetail: [account('REG')], taxDetail: [account('FIT')] },
      { earningsDetail: [account('OT')] },
    ],
  });
  expect(report.table()).toEqual([
    ['Earn Code', 'Earn Account Format'],
    ['REG', '6100'],
    ['OT', '6100'],
    ['Tax Code', 'Tax Account Format'],
    ['FIT', '6100'],
  ]);
  const service = TestBed.inject(PrintingReportService);
  const saved = vi.spyOn(service, 'saveAsExcelFile').mockResolvedValue();
  await report.press('Download XLSX');
  // The first six rows of the sheet are left out of the comparison. Unlike the screen, the sheet
  // has capital headings and a blank row between the lists.
  expect(saved.mock.calls[0][0].cells.slice(6)).toEqual([
    ['EARN CODE', 'EARN ACCOUNT FORMAT'],
    ['REG', '6100'],
    ['OT', '6100'],
    [' ', ' '],
    ['TAX CODE', 'TAX ACCOUNT FORMAT'],
    ['FIT', '6100'],
  ]);
});

it('a picture of the accounting setup shows all codes', async () => {
  provideReport(AccountingSetupListing);
  const report = await OpenReport.at<AccountingSetupListing>('report');
  // With 120 codes the last, C119, isn't drawn at first, as the check after the answer confirms.
  const earningsDetail = Array.from({ length: 120 }, (_, index) => ({ accountCode: `C${index}` }));
  await report.calls('clientReportsAccountingSetupListing')[0].answer({
    reportData: [{ earningsDetail }],
  });
  expect(report.page.textContent).not.toContain('C119');
  let picture: string | undefined;
  const service = TestBed.inject(PrintingReportService);
  // The page text is taken inside the mocked call, because that is the moment when all rows must
  // be in the page.
  vi.spyOn(service, 'printAsMultiImage').mockImplementation(async () => {
    picture = report.page.textContent;
  });
  await report.press('PRINT');
  expect(picture).toContain('C119');
});
