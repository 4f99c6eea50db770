/*
 * Renders the figures of a calculated manual check twice, once with pay rates shown and once
 * without. It checks that the headings on the page equal the captions handed to the PDF export.
 * Each run fills the shared check state with one report before the component is created, then
 * presses the print button and inspects the mocked export call.
 */
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { ManualCheckReport } from '../run-state/manual-check';
import { ManualCheckState } from '../run-state/manual-check-state';
import { ManualCheckSummary } from './manual-check-summary';

/**
 * Gross pay and the pay line's amount are both 1,500.00, so one search of the page text covers
 * both tables.
 */
const report: ManualCheckReport = {
  grossPay: '1,500.00',
  netPay: '1,234.50',
  payDataTable: [
    { payCode: 'REG', payHoursUnits: '8.00', payRate: '20.0000', payAmount: '1,500.00' },
  ],
  taxTable: [],
  deductionDataTable: [{ deductionCode: 'UNI', deductionAmount: '1,010.00' }],
};

it.each([
  [true, ['Gross Pay', 'Pay Code', 'Deductions', 'Tax Code'], '1,500.00'],
  [false, ['Pay Code', 'Deductions', 'Tax Code'], undefined],
])('shows and prints the same when pay rates are shown: %s', async (showsPay, captions, pay) => {
  // Must come before createComponent, as the component reads this right once, while it is
  // constructed.
  vi.spyOn(TestBed.inject(AuthService), 'getShowPayRate').mockReturnValue(showsPay);
  const print = vi
    .spyOn(TestBed.inject(PrintingReportService), 'printManualCheckPDF')
    .mockResolvedValue();
  TestBed.inject(ManualCheckState).getManualAndReviewSubmit(report, {
    manualCheckDate: '',
    periodStartDate: '',
    periodEndDate: '',
  });
  const fixture = TestBed.createComponent(ManualCheckSummary);
  fixture.componentRef.setInput('tabTitle', 'Abbott, Omar - Manual');
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect([...page.querySelectorAll('h2')].map(({ textContent }) => textContent)).toEqual(captions);
  expect(/1,500\.00/.exec(page.textContent)?.[0]).toBe(pay);
  // The deductions total is expected in both runs, whether or not pay may be seen.
  expect(page.textContent).toMatch(/TOTAL\s*1,010\.00/);

  page.querySelector('button')!.click();
  const [printed] = print.mock.lastCall!;
  expect(printed).toMatchObject({ print: true, filterText: 'Abbott, Omar - Manual' });
  expect(printed.tables.map(({ caption }) => caption)).toEqual(captions);
});
