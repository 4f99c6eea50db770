/*
 * Checks what `EmployeeProfile.open` does to the session while its dialog is open, and that the
 * former employee is back afterwards. The dialog is a stub whose promise the test settles by hand.
 * The employee on the page belongs to client 1002 and the session to 1001, so a client that was
 * not put back would show.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { OpenEmployee } from '../open-employee';
import { EmployeeProfile } from './employee-profile';

const person = (employeeId: string, clientId: string) => ({
  employeeId,
  clientId,
  firstName: 'Ana',
  lastName: employeeId,
  titleDescription: '',
});

// A dismissed dialog answers `undefined` and no page follows; `true` leads on to the details of
// E2.
it.each([
  [undefined, []],
  [true, [['/client/employees/employee', 'E2', 'details']]],
])('is about its employee while it is open, and leaves the page its own', async (answer, pages) => {
  let close: (answer?: boolean) => void = () => undefined;
  const open = vi.fn(() => ({ closed: new Promise((done) => (close = done)) }));
  TestBed.configureTestingModule({
    providers: [provideRouter([]), provideHttpClient(), { provide: Dialog, useValue: { open } }],
  });
  const authService = TestBed.inject(AuthService);
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  authService.setClientId('1001');
  TestBed.inject(OpenEmployee).show(person('E1', '1002'));
  const about = () => [
    authService.getEmployeeClientId(),
    authService.getSelectedEmployeeDetailsObj()?.employeeId,
    authService.getEmployeeNameandId(),
  ];

  // Not awaited yet: this promise settles only after `close`, and the dialog opens only once the
  // import is done.
  const opened = TestBed.inject(EmployeeProfile).open('E2');
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  // E1 is still selected because the stub renders no summary; the `show` call below plays that
  // part.
  expect(about()).toEqual(['1001', 'E1', '']);
  TestBed.inject(OpenEmployee).show(person('E2', '1001'));
  close(answer);
  await opened;
  expect(about()).toEqual(['1002', 'E1', 'Ana E1 - E1']);
  expect(navigate.mock.calls.map(([page]) => page)).toEqual(pages);
});
