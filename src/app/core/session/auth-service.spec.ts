import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthService } from './auth-service';

describe('AuthService', () => {
  let auth: AuthService;

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    TestBed.inject(HttpTestingController);
    auth = TestBed.inject(AuthService);
  });

  it('keeps the fields of the session record, encrypted', () => {
    expect([auth.getUserType(), auth.getMenuData(), auth.getToken()]).toEqual([null, null, null]);
    auth.setUserType('C');
    auth.setUserIdleTime(1_800_000);
    auth.setMenuData({ menuAccessSections: ['Perks & Discounts'] });
    auth.setShowPayRate('false');
    auth.setIsInternalEmployee('true');
    expect(auth.getUserType()).toBe('C');
    expect(auth.getUserIdleTime()).toBe(1_800_000);
    expect(auth.getMenuData()?.menuAccessSections).toEqual(['Perks & Discounts']);
    expect(auth.getShowPayRate()).toBe(false);
    expect(auth.getIsInternalEmployee()).toBe(true);
    expect(localStorage.getItem('USER_TYPE')).toMatch(/^U2FsdGVkX1/);
  });

  it('sorts the clients by name, then id', () => {
    const clients = (...list: [string, string][]) =>
      JSON.stringify(list.map(([clientDbaName, clientId]) => ({ clientDbaName, clientId })));
    auth.setAvailableClients(
      clients(['beta', '2'], ['Alpha', '9'], ['Gamma', '1'], ['Alpha', '3']),
    );
    expect(auth.getAvailableClients()).toBe(
      clients(['Alpha', '3'], ['Alpha', '9'], ['Gamma', '1'], ['beta', '2']),
    );
  });

  it('falls back to the signed-in client for the client of an employee', () => {
    auth.setClientId('100');
    expect(auth.getEmployeeClientId()).toBe('100');
    auth.setEmployeeClientId('200');
    expect(auth.getEmployeeClientId()).toBe('200');
  });

  it('compares dates within the years that reports allow', () => {
    const year = new Date().getFullYear();
    const day = { year, month: 5, day: 4 };
    for (const [a, b, expected] of [
      [day, day, 0],
      [{ ...day, month: 4, day: 30 }, day, -1],
      [{ ...day, year: year + 1, month: 1 }, day, 1],
      [{ ...day, year: year - 4 }, day, 1],
      [null, day, 1],
    ] as const) {
      expect(auth.compareNgDates(a, b)).toBe(expected);
    }
  });
});
