/*
 * Tests which addresses the widePages pattern matches, and what the client portal forgets as the
 * user moves on. The second test mounts the real ClientPortal with an empty page for every address
 * below it, so that real navigations reach its clean-up through the frame. Its steps build on one
 * another: what one navigation leaves behind is the starting point of the next.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { ClientPortal, widePages } from './client-portal';

@Component({ template: '' })
class Page {}

it.each([
  ['/client/payroll/run', false],
  ['/client/payroll/run/batch/7', true],
  ['/client/payroll/run/payroll-approval', false],
  ['/client/reports/reports-listing/check-journal', true],
  ['/client/reports', false],
  ['/client/employees/employeeSearch', true],
  ['/client/employees/employee/7/details/employeeReports/wages', true],
  ['/client/employees/employee/7/details;client=1002/employeeReports/wages', true],
  ['/client/employees/employee/7/details/employeeReports', false],
  ['/client/workers-comp-and-safety?reqSource=AC', false],
])('%s needs the whole width: %s', (url, isWide) => {
  expect(widePages.test(url)).toBe(isWide);
});

it('forgets payroll run and employee once their pages are left', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      provideRouter([
        {
          path: 'client',
          component: ClientPortal,
          children: [{ path: '**', component: Page }],
        },
      ]),
    ],
  });
  const authService = TestBed.inject(AuthService);
  authService.setClientId('1001');
  const harness = await RouterTestingHarness.create('/client/payroll/run/batch/7');
  // Goes to the address first and reads afterwards, so the values are those that survived the
  // clean-up.
  const kept = async (url: string) => {
    await harness.navigateByUrl(url);
    const ofRun = ['paycodes', 'unansweredCheck'].map((key) => sessionStorage.getItem(key));
    return [...ofRun, authService.getEmployeeClientId()];
  };
  sessionStorage.setItem('paycodes', 'codes');
  sessionStorage.setItem('unansweredCheck', '5003');
  // Moving from batch 7 to batch 8 stays within the run, so both keys remain. The 1001 is the
  // client's own number, which stands in while no employee's client is set.
  expect(await kept('/client/payroll/run/batch/8')).toEqual(['codes', '5003', '1001']);
  authService.setEmployeeClientId('1002');
  expect(await kept('/client/employees/employee/7/details')).toEqual([null, null, '1002']);
  expect(await kept('/client/dashboard')).toEqual([null, null, '1001']);
});
