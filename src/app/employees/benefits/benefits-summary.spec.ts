/*
 * Renders the benefits of an employee with two plans, once for a user who may see pay and once for
 * one who may not. It counts the fields of each plan on the screen, then clicks the export button
 * and compares the amounts in the report. The services are stubs that answer at once, and the one
 * for printing keeps the report it is given.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import type { PdfReport } from '../../reporting/export/report';
import { BenefitsSummary } from './benefits-summary';
import { ClientEmployeeDetailBenifitService } from './client-employee-detail-benifit-service';

const plan = {
  planName: 'Medical',
  planType: '',
  planStatus: '',
  section125: 'true',
  effectiveDate: '',
  coverageStartDate: '',
  coverageEndDate: '',
  employeeContribution: '40.00',
  employerContribution: '95.00',
  totalPremium: '135.00',
  showEmployerContribution: true,
};
/**
 * Differs from the first plan in the flag that hides the employer's share, and gives section125 as
 * a boolean where the other gives a text.
 */
const ownCost = { ...plan, planName: 'Vision', section125: false, showEmployerContribution: false };

// With the right, the first plan shows all 9 fields and the second 7, lacking company contribution
// and total premium; without it both also lose the employee contribution, which leaves 6. The two
// spaces at the end of the first text come from the blank amounts of the second plan.
it.each([
  ['with the right to see pay', true, [9, 7], 'Medical 40.00 95.00 135.00, Vision 40.00  '],
  ['without it', false, [6, 6], 'Medical, Vision'],
])('shows and prints the amounts of each plan %s', async (_, showsPay, fieldCounts, printed) => {
  let report: PdfReport | undefined;
  TestBed.configureTestingModule({
    providers: [
      {
        provide: AuthService,
        useValue: {
          getShowPayRate: () => showsPay,
          getEmployeeClientId: () => '1002',
          cachesDropped: NEVER,
        },
      },
      {
        provide: PrintingReportService,
        useValue: { printOrDownloadPDF: (wanted: PdfReport) => (report = wanted) },
      },
      {
        provide: ClientEmployeeDetailBenifitService,
        useValue: {
          // Gives the plans just for employee 7 of company 1002, so swapped or wrong ids leave the
          // screen without plans.
          getEmployeeBenefitsData: (employeeId: string, clientId: string) =>
            of({
              JSONOUT: {
                responseBody: {
                  employeeBenefitsSummary: `${employeeId} ${clientId}` === '7 1002' && [
                    plan,
                    ownCost,
                  ],
                },
              },
            }),
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(BenefitsSummary);
  fixture.componentRef.setInput('employeeId', '7');
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;

  const plans = [...screen.querySelectorAll('section')];
  expect(plans.map((one) => one.querySelectorAll('dd').length)).toEqual(fieldCounts);
  screen.querySelector('button')!.click();
  // Hidden columns are left out as in the print, and of the others the name and the amounts are
  // compared.
  const columns = report!.columns.filter(
    ({ dataKey, hideColumn }) => !hideColumn && /planName|Contribution|Premium/.test(dataKey),
  );
  const rows = report!.rows as Record<string, string>[];
  expect(rows.map((row) => columns.map(({ dataKey }) => row[dataKey]).join(' ')).join(', ')).toBe(
    printed,
  );
});
