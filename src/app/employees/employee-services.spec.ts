/*
 * Checks what the employee services put into their requests, and that a search is forgotten when
 * the caches are dropped. Each call is subscribed to, since HttpClient sends nothing before that,
 * and `sent` then takes the open request and gives its body as text. The tests compare that text
 * whole, so a field too many or in another order fails them too.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../core/session/auth-service';
import { ownFields } from '../core/session/session-fields';
import { SessionRecord } from '../core/session/session-record';
import { ClientEmployeePayrateService } from './client-employee-payrate-service';
import { ClientEmployeeService, EmployeeRow } from './client-employee-service';
import { EmployeeDetailsW2Service } from './employee-details-w2-service';

describe('the employee services', () => {
  let authService: AuthService;
  let employees: ClientEmployeeService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideRouter([]), provideHttpClient(), provideHttpClientTesting()],
    });
    // The `t` that each expected body carries as its session token.
    TestBed.inject(SessionRecord).write(ownFields.token, 't');
    authService = TestBed.inject(AuthService);
    employees = TestBed.inject(ClientEmployeeService);
  });

  function sent(): string {
    // `expectOne` fails unless exactly one request is open, and takes it off the list, so each
    // call needs its own `sent()` before the next is made. Form calls have a text as body; for the
    // others only the part under `JSONIN` is compared.
    const { body } = TestBed.inject(HttpTestingController).expectOne(() => true).request;
    return typeof body === 'string' ? body : JSON.stringify(body.JSONIN);
  }

  it('search in one client only when the user has several and says so', () => {
    const clients = ['1', '2'].map((clientId) => ({ clientId, clientDbaName: clientId }));
    authService.setClientId('2');
    employees.selectedUserToggleCheckBoxValue.set(true);
    // Only client 2 is left in the list, so no `filterClientId` is sent although the box is
    // ticked. The empty status goes out as `A`.
    authService.setAvailableClients(JSON.stringify(clients.slice(1)));
    employees.getEmployeeSearchData('').subscribe();
    expect(sent()).toBe('{"sessionToken":"t","filterEmployeeStatus":"A"}');

    // With two clients the same ticked box adds the chosen client, 2, and a status that was given
    // goes out unchanged.
    authService.setAvailableClients(JSON.stringify(clients));
    employees.getEmployeeSearchData('TM').subscribe();
    expect(sent()).toBe('{"sessionToken":"t","filterClientId":"2","filterEmployeeStatus":"TM"}');
  });

  it('forget the search when another user or company takes over', () => {
    employees.employeesList.set([{ employeeId: 'E1' } as EmployeeRow]);
    // The list goes back to undefined and not to an empty array, which would look like a search
    // without hits.
    authService.cachesDropped.next();
    expect(employees.employeesList()).toBeUndefined();
  });

  it('leave out what was not given', () => {
    employees.getEmployeeZipcodeData('85001', '', '').subscribe();
    expect(sent()).toBe('{"sessionToken":"t","zipCode":"85001"}');
    // Both an empty text and null count as not given, so only the token is left.
    TestBed.inject(ClientEmployeePayrateService).getEmployeeListDetails('', null).subscribe();
    expect(sent()).toBe('{"sessionToken":"t"}');
  });

  it('post the fields of form calls', () => {
    const forms = TestBed.inject(EmployeeDetailsW2Service);
    forms.getW2Files('E1', '9').subscribe();
    expect(sent()).toBe('sessionToken=t&clientId=9&employeeId=E1');
    // The order of the fields differs between the two calls: the client stands before the employee
    // above, and after it here.
    forms.getEswW2File('a', 'b', 'E1', '9').subscribe();
    expect(sent()).toBe('sessionToken=t&tRef=a&fRef=b&employeeId=E1&clientId=9');
  });
});
