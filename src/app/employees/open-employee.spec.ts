/*
 * Checks which company an employee is settled at after being opened and left again, with real
 * session and service objects and a stubbed router.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { OpenEmployee } from './open-employee';

it('comes back to an employee at the company where they were opened last', () => {
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideHttpClient()] });
  // Opening an employee navigates, but no routes are set up here.
  vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  const authService = TestBed.inject(AuthService);
  authService.setClientId('1001');
  const openEmployee = TestBed.inject(OpenEmployee);
  const person = { employeeId: 'E1', firstName: 'Ana', lastName: 'Diaz', titleDescription: '' };
  // Clears the selection, so that the answers below cannot come from the employee still being
  // selected.
  const leave = () => {
    authService.setSelectedEmployeeDetailsObj(null);
    authService.setEmployeeClientId(null);
  };

  openEmployee.open({ ...person, clientId: '1002' });
  leave();
  expect(openEmployee.settleClient('E1')).toBe('1002');
  expect(authService.getEmployeeClientId()).toBe('1002');
  // E2 was never opened, so the session's own company applies.
  expect(openEmployee.settleClient('E2')).toBe('1001');
  // Opening E1 at the company shown replaces the earlier 1002.
  openEmployee.openOfCompany('E1');
  leave();
  expect(openEmployee.settleClient('E1')).toBe('1001');
});
