/*
 * Opens the analytics of batch 512 through its route and answers the back office call by hand, so
 * that each test decides what the reply holds before it looks at the page. The tests cover the
 * rows and the sheet export, the message for an empty reply, and the employee name that is held
 * while a pay stub is open.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { OpenReport, provideReport } from '../../reporting/report-screen/test-report';
import { BatchAnalytics } from './batch-analytics';

/**
 * The administration fee is a number zero and the net benefits are a text zero, and the table must
 * tell them apart: the first cell stays empty, the second shows $0.00.
 */
const line = {
  employeeName: 'Reed, Ann',
  employeeId: '31',
  voucherNumber: '77',
  grossPayroll: '1,000.00',
  administrationFee: 0,
  netBenefits: '0.00',
  totalInvoice: '1,100.00',
};
/**
 * Only three totals are given, so the other amounts of the Totals row must come out empty.
 */
const total = { totalInvoiceTotal: '1,100.00', salesTaxTotal: '0.00', unbilledGrossTotal: '5.00' };

describe('The analytics of a batch', () => {
  let report: OpenReport<BatchAnalytics>;

  beforeEach(async () => {
    provideReport(BatchAnalytics);
    const routes = [{ path: 'batch/:invoiceId', component: BatchAnalytics }];
    TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
    report = await OpenReport.at('/batch/512');
  });

  it('list employees, then sales tax, totals and unbilled gross', async () => {
    const [call] = report.calls('clientPayrollInvoiceSummaryDetail');
    expect(call.fields).toMatchObject({ batchNumber: '512' });
    await call.answer({ invoiceSummary: [line], invoiceSummaryTotal: [total] });
    expect(report.table().slice(1)).toEqual([
      ['Reed, Ann', '77', '$1,000.00', '', '$0.00', '', '', '', '$1,100.00'],
      ['', '', '', '', '', '', '', 'Sales Tax', '$0.00'],
      ['Totals', '', '', '', '', '', '', '', '$1,100.00'],
      ['', '', '', '', '', '', '', 'Unbilled Gross', '$5.00'],
    ]);
    // Replaced so that the download is only recorded; the arguments of the first call show what
    // would go into the file.
    const sheet = vi.spyOn(TestBed.inject(PrintingReportService), 'onDownload').mockResolvedValue();
    await report.press('Download XLS');
    expect(sheet.mock.calls[0][0]).toMatchObject({
      title: 'Batch-512',
      format: { bookType: 'xlml', extension: '.xls' },
    });
  });

  it('say that there are none, in place of the table and its exports', async () => {
    await report.calls('clientPayrollInvoiceSummaryDetail')[0].answer({ invoiceSummary: [] });
    expect(report.page.textContent).toContain('No Results Available.');
    expect(report.page.querySelector('app-data-grid, app-export-bar')).toBeNull();
  });

  it('name the employee only while a pay stub is open', async () => {
    await report.calls('clientPayrollInvoiceSummaryDetail')[0].answer({ invoiceSummary: [line] });
    // The callback of a Promise runs at once, so close is set before it is called below.
    let close!: () => void;
    const closed = new Promise<undefined>((done) => (close = () => done(undefined)));
    const open = vi.spyOn(TestBed.inject(Dialog), 'open');
    open.mockReturnValue({ closed } as DialogHandle);
    // An amount is clicked to copy it.
    report.page.querySelector('tbody')!.rows[0].cells[2].click();
    // Cell 2 is the gross payroll, not the voucher, so the click handler returns before it opens
    // anything.
    expect(open).not.toHaveBeenCalled();
    const authService = TestBed.inject(AuthService);
    await report.press('77');
    expect(authService.getEmployeeNameandId()).toBe('Reed, Ann - 31');
    close();
    // The name is cleared after an await on closed, thus a little later than close() itself, and
    // has to be waited for.
    await vi.waitFor(() => expect(authService.getEmployeeNameandId()).toBe(''));
  });
});
