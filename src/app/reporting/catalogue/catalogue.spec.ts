/*
 * Checks the report catalogue against access rights in two independent parts. The first runs the
 * real `MenuAccess` over a mocked `AuthService` and expects a right to one address to open that
 * address and no other report's. The second needs no `TestBed`: it hands `grantedReports` a plain
 * lookup and compares the codes that come back, order included.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import { CLIENT_REPORTS, reportAddress } from './client-reports';
import { grantedReports } from './granted-reports';

it('gives every report a right of its own, without which its page stays closed', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const auth = TestBed.inject(AuthService);
  vi.spyOn(auth, 'getUserType').mockReturnValue('C');
  // Both tax statement rows have the link `employers-copy`; without the set, that address would
  // come back twice and fail the comparison with `[address]`.
  const addresses = [...new Set(CLIENT_REPORTS.map(({ link }) => reportAddress(link)))];
  const opened = (serviceRoutes: string[]) => {
    // Spying again on the same method replaces its return value, so each call sees its own routes
    // alone.
    vi.spyOn(auth, 'getMenuData').mockReturnValue({
      menuAccessServices: [{ menuAccessCode: 'SUB', services: [{ serviceRoutes }] }],
    });
    return addresses.filter((address) => TestBed.inject(MenuAccess).isRouteAccess(address));
  };
  for (const address of addresses) expect(opened([address])).toEqual([address]);
  expect(new Set(CLIENT_REPORTS.map(({ menuSubName }) => menuSubName)).size).toBe(
    CLIENT_REPORTS.length,
  );
});

it.each([
  ['REPORTSHDR BIRTHDAYSSUB, REPORTSHDR CENSUSSUB', ['BIRTHDAYSSUB', 'CENSUSSUB']],
  ['REPORTSHDR W2EMPLOYERSLINKSUB', []],
  ['YECONSIDERATIONSLOCKDOWN W2EMPLOYERSLINKSUB', ['W2EMPLOYERSLINKSUB']],
  ['YECONSIDERATIONSLOCKDOWN W2EMPLOYERSLINKSUB, YECONSIDERATIONS DYNAMICW2SUB', ['DYNAMICW2SUB']],
  [
    'GENERAL PTOSUPAPPROVALSUB',
    ['CUSTOMPAYROLLAPPROVALSUB_PTOREQUESTRPT', 'CUSTOMHRAPPROVALSUB_REQUESTSPROCESSEDRPT'],
  ],
  ['GENERAL PAYRATEAPPROVALSUB', ['CUSTOMHRAPPROVALSUB_REQUESTSPROCESSEDRPT']],
])('with the rights %s', (rights, codes) => {
  // Each right is a pair written as "module sub-code", so `isAllowed('GENERAL',
  // 'PTOSUPAPPROVALSUB')` looks for the text `GENERAL PTOSUPAPPROVALSUB`.
  const isAllowed = (...codes: string[]) => rights.split(', ').includes(codes.join(' '));
  const granted = grantedReports(CLIENT_REPORTS, isAllowed);
  expect(granted.map(({ menuSubName }) => menuSubName)).toEqual(codes);
});
