/*
 * Checks that a report is downloaded when its data arrives, and not when the wait was cancelled.
 * The service under test is real, while the waiting dialog, the printing and the back office are
 * replaced by small stubs.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Waiting } from '../../core/ui/dialog/waiting';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { IEmployeeService } from '../i-employee-service';
import { SecurityReport } from './security-report';

// The second column plays the waiting dialog: it either passes the task through or, as after a
// cancel, yields undefined.
it.each([
  ['the report that has come', <T>(task: Promise<T>) => task, 1],
  ['nothing once the user has cancelled', async () => undefined, 0],
])('saves %s', async (_, during, expected) => {
  const print = { onDownloadPreSession: vi.fn(), updateDataProvider: () => [] };
  const userSecurity = [{ userId: 'ann', menuAccess: [] }];
  TestBed.configureTestingModule({
    providers: [
      { provide: Waiting, useValue: { during } },
      { provide: PrintingReportService, useValue: print },
      {
        provide: IEmployeeService,
        useValue: { getUserSecurityReportData: () => of({ userSecurity }) },
      },
    ],
  });
  const client = { clientId: '7', clientName: 'Acme', clientStatus: 'Active', clientType: 'PEO' };
  await TestBed.inject(SecurityReport).save(client);
  // Lets promise steps still pending finish first; otherwise the count of 0 could pass merely by
  // being read too early.
  await new Promise((done) => setTimeout(done));
  expect(print.onDownloadPreSession).toHaveBeenCalledTimes(expected);
});
