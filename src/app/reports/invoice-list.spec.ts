/*
 * Follows the invoice list through two visits: the first has to wait for the list of years, the
 * second starts from the year chosen before. Requests are caught and answered by hand, so the test
 * can check what is sent before each answer.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../core/session/auth-service';
import { OpenReport, provideReport } from '../reporting/report-screen/test-report';
import { InvoiceList } from './invoice-list';

const year = String(new Date().getFullYear());
const years = [year, String(+year - 1)].map((year) => ({ year, yearDescription: year }));
const invoice = { InvoiceNumber: '9', BatchNumber: '5', InvoiceAmount: '1,234.50' };
const invoicesOf = 'clientReportsInvoicesByYear';

it('lists the invoices of the first year, and comes back to the year seen last', async () => {
  provideReport(InvoiceList);
  vi.spyOn(TestBed.inject(AuthService), 'getShowPayRate').mockReturnValue(true);
  const report = await OpenReport.at<InvoiceList>('/report');
  expect(report.calls(invoicesOf)).toEqual([]);
  const [codes] = report.calls('clientAvailableCodes');
  await codes.answer({ availableClientYears: years });
  const [first] = report.calls(invoicesOf);
  expect(first.fields).toMatchObject({ batchYear: year });
  await first.answer({ invoicesByYear: [invoice] });
  // Row 0 holds the headings. Date and payroll type are blank because the sample invoice has
  // neither.
  expect(report.table()[1]).toEqual(['9', '', '5', '', '$1,234.50']);

  report.screen['report'].filters.year.choose(years[1].year);
  await report.settle();
  // Choosing a year doesn't relabel the invoices already loaded.
  expect(report.page.querySelector('dl')!.textContent).toBe(`Year:${year}`);
  await report.goTo('/employee/1/report');
  const [again] = report.calls(invoicesOf);
  expect(again.fields).toMatchObject({ batchYear: years[1].year });
});
