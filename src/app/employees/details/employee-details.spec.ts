/*
 * Drives the employee page through a real router with HTTP requests answered by hand, and compares
 * the heading, the action button and the session's employee name after each step. It first moves
 * on to another employee while a look-up is still open, then comes back to an employee shown
 * before and signals twice that an action has ended. The steps depend on their order, as each
 * look-up must be picked up before its answer can be given.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, RouteReuseStrategy, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { RecordPages } from '../../core/page/record-pages';
import { AuthService } from '../../core/session/auth-service';
import { ClientEmployeeService } from '../client-employee-service';
import { OpenEmployee } from '../open-employee';
import { EmployeeDetails } from './employee-details';

@Component({ template: '' })
class Tab {}

it('names nobody, and offers no change, until the look-up of the employee in the address has ended', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter(
        [
          {
            path: 'employee/:employeeId',
            component: EmployeeDetails,
            children: [{ path: '', component: Tab }],
          },
        ],
        withComponentInputBinding(),
      ),
      { provide: RouteReuseStrategy, useClass: RecordPages },
      provideHttpClient(),
      provideHttpClientTesting(),
      {
        provide: MenuAccess,
        useValue: { isAllowAccessSecondary: () => true, compareSecondaryMenuData: () => [] },
      },
    ],
  });
  const authService = TestBed.inject(AuthService);
  authService.setClientId('1001');
  const person = (employeeId: string, lastName: string) => ({
    employeeId,
    clientId: '1001',
    firstName: 'Ana',
    lastName,
    titleDescription: '',
  });
  // Another employee is already chosen in the session, so the empty name expected below shows that
  // E1 isn't carried over to the address of E2.
  TestBed.inject(OpenEmployee).show(person('E1', 'Chosen'));
  const harness = await RouterTestingHarness.create('/employee/E2');
  // `expectOne` fails unless exactly one open request matches, and takes that one off the open
  // list, so a later call for the same employee needs a new request.
  const lookup = (employeeId: string) =>
    TestBed.inject(HttpTestingController).expectOne(
      ({ body }) => body.JSONIN.employeeId === employeeId,
    );
  // Flushing a cancelled request would throw, so a look-up that was dropped by the navigation is
  // passed over; the timeout then lets pending promises settle before the view is drawn again.
  const answer = async (request: ReturnType<typeof lookup>, lastName: string) => {
    if (!request.cancelled) {
      const { employeeId } = request.request.body.JSONIN;
      request.flush({
        JSONOUT: { responseBody: { employeePersonalDetails: [person(employeeId, lastName)] } },
      });
    }
    await new Promise((done) => setTimeout(done));
    harness.detectChanges();
  };
  const state = () => [
    harness.routeNativeElement!.querySelector('h1')!.textContent,
    harness.routeNativeElement!.querySelector<HTMLButtonElement>('app-employee-actions button')!
      .disabled,
    authService.getEmployeeNameandId(),
  ];

  const late = lookup('E2');
  expect(state()).toEqual(['…', true, '']);
  await harness.navigateByUrl('/employee/E3');
  const latest = lookup('E3');
  await answer(late, 'Late');
  expect(state()).toEqual(['…', true, '']);
  await answer(latest, 'Shown');
  expect(state()).toEqual(['Shown, Ana (E3)', false, 'Ana Shown - E3']);
  expect(authService.getSelectedEmployeeDetailsObj()?.employeeId).toBe('E3');

  await harness.navigateByUrl('/employee/E4');
  await harness.navigateByUrl('/employee/E3');
  // The second round proves that the page still listens after its first refresh: each signal has
  // to lead to a look-up of E3 whose new last name reaches both the heading and the session.
  for (const name of ['Married', 'Divorced']) {
    TestBed.inject(ClientEmployeeService).actionEnded.next();
    harness.detectChanges();
    await answer(lookup('E3'), name);
    expect(state()).toEqual([`${name}, Ana (E3)`, false, `Ana ${name} - E3`]);
  }
});
